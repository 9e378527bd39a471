/*
 * Checks the settings screen from the tap on a control to the value that is stored, to its effect
 * on the game, and to what is left after the phone restarts. The helpers read the stored data of a
 * phone, open the screen from whatever state the side menu is in, and start the phone again up to
 * the hall. Sound is checked at the mixer and not just at the screen. Changes that need a
 * confirmation are tested with refusal, interruption, consent and a failing download.
 */
#include "HallTest.h"
#include "engine/device/Device.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/sound/SoundManager.h"
#include "ui/common/settings/VornLayerGameSetting.h"

namespace hall {
namespace {

using SettingsTest = HallTest;

// The settings belong to the phone in use, so the phone is chosen first. The result is a reference
// into the stored data: one test assigns through it to set a starting point without touching the
// screen.
auto& Stored(Phone& phone) {
  phone.Use();
  return framework::Settings()->Data;
}

void OpenSettings(Phone& phone) {
  // The menu may still be open from an earlier visit. Then its settings button can be tapped
  // directly, and another tap on the menu button is left out.
  if (!phone.CanTap("SettingButton")) phone.Tap("SubMenuButton");
  phone.Tap("SettingButton");
}

void Restart(Phone& phone) {
  phone.Start();
  phone.SignIn();
  phone.AwaitHall();
}

// Returns the volume of a mixer group, in decibels.
float LevelOf(const std::string& group) {
  return framework::SoundManager::SoundSystem()->GetAudioMixerGroup(group)->Level;
}

TEST_F(SettingsTest, EachControlChangesItsOwnSettingWhichSurvivesARestart) {
  using Data = framework::VornSettingLocalCache::SerializableData;
  // Wraps a pointer to a member into a function that returns an int. The members have different
  // types, such as switches and enumerations, and this lets one table hold them all.
  const auto of = [](auto member) {
    return [member](const Data& data) { return int(data.*member); };
  };
  const struct {
    const char* Tab;
    const char* Control;
    std::function<int(const Data&)> Setting;
    int After;
  } cases[] = {
      {"ControlsTab", "RelocatableMovementStickToggle", of(&Data::LockDpadPosition), 0},
      {"ControlsTab", "PvpPveToggle", of(&Data::ShowPvpPveButtons), 0},
      {"ControlsTab", "ShowDirectionToSafezoneToggle", of(&Data::ShowDirectionToSafezone), 0},
      {"ControlsTab", "VibrateToggle", of(&Data::IsVibrate), 0},
      {"ControlsTab", "TurnOnHepticFeedbackToggle", of(&Data::TurnOnHepticFeedback), 0},
      {"ControlsTab", "TouchEffectToggle", of(&Data::TurnOnTouchEffect), 0},
      {"FightTab", "AutoTargetPriority2", of(&Data::AutoTargetPriority), 2},
      {"FightTab", "TargetConditionPriority3", of(&Data::TargerConditionPriority), 3},
      {"FightTab", "ManageWeaponPickUp2", of(&Data::WeaponPickupType), 2},
      {"FightTab", "ManageEquipmentPickUp1", of(&Data::EquipmentPickupType), 1},
      {"FightTab", "ManageConsumablePickUp0", of(&Data::ConsumablePickupType), 0},
      {"GraphicsTab", "FPS0", of(&Data::FramRate), 0},
      {"GraphicsTab", "ShowPlayer0", of(&Data::ShowPlayer), 0},
      {"GraphicsTab", "EffectToggle", of(&Data::HideEffect), 1}};
  Phone& ann = Enter();
  OpenSettings(ann);
  Picture("settings-GeneralTab");
  for (const auto& each : cases) {
    ann.Tap(each.Tab);
    // The setting must differ before the tap. Otherwise a row whose default already equals its
    // goal would pass with a control that does nothing.
    EXPECT_NE(each.Setting(Stored(ann)), each.After) << each.Control;
    ann.Tap(each.Control);
    EXPECT_EQ(each.Setting(Stored(ann)), each.After) << each.Control;
    Picture(std::string("settings-") + each.Tab);
  }
  // Two rows have effects outside the stored data: FPS0 gives 30 frames, ShowPlayer0 a crowd of
  // 10. They are checked again after the restart, when no tap applies them and the stored values
  // have to.
  EXPECT_EQ(engine::Application::Current().TargetFrameRate(), 30);
  EXPECT_EQ(ann.GetHall().Crowd.MaxShowingActor, 10);
  ann.Tap("VornLayerGameSetting/CloseButton");
  EXPECT_TRUE(ann.CanTap("ModeButton"));

  Restart(ann);
  // Going through the whole table again also finds a control that has overwritten the setting of
  // an earlier row.
  for (const auto& each : cases) EXPECT_EQ(each.Setting(Stored(ann)), each.After) << each.Control;
  EXPECT_EQ(engine::Application::Current().TargetFrameRate(), 30);
  EXPECT_EQ(ann.GetHall().Crowd.MaxShowingActor, 10);
  OpenSettings(ann);
  ann.Tap("FightTab");
  // The screen must mark the stored choice when it is built, not just after a tap.
  EXPECT_TRUE(ann.Shows("ManageWeaponPickUp2/On") && !ann.Shows("ManageWeaponPickUp0/On"));
}

TEST_F(SettingsTest, ASoundThatIsSwitchedOffKeepsItsVolumeForLater) {
  // Half is the level at 50%: 20 * ln(0.5) = -13.86. Silence is the level of a group that is
  // switched off.
  constexpr float Half = -13.86F, Silence = -80;
  // The row on the screen and the mixer group can have different names, as with the voice chat.
  const std::pair<std::string, std::string> rows[] = {
      {"Bgm", "Bgm"}, {"Sfx", "Sfx"}, {"VoiceChat", "Voice"}};
  Phone& ann = Enter();
  OpenSettings(ann);
  ann.Tap("SoundTab");
  for (const auto& [row, group] : rows) {
    ann.Tap(row + "/Slider");
    EXPECT_NEAR(LevelOf(group), Half, 0.1) << row;
    Picture("settings-SoundTab");
    ann.Tap(row + "/Switch");
    EXPECT_EQ(LevelOf(group), Silence) << row;
    EXPECT_EQ(ann.TextOf(row + "/Value"), "0%");
  }
  // Spoken lines have no row of their own in this table, so their gain is checked separately.
  EXPECT_EQ(framework::SoundManager::GetAudioMixerGroup(framework::SoundType::VoiceOver)->Gain(), 0)
      << "with all three off, spoken lines are silent too";
  ann.Tap("VornLayerGameSetting/CloseButton");

  Restart(ann);
  OpenSettings(ann);
  ann.Tap("SoundTab");
  for (const auto& [row, group] : rows) {
    // The silence must survive the restart, and so must the volume beneath it. Switching on has to
    // find 50% again, although the level in the mixer was -80 when the phone stopped.
    EXPECT_EQ(LevelOf(group), Silence) << row;
    ann.Tap(row + "/Switch");
    EXPECT_NEAR(LevelOf(group), Half, 0.1) << row;
    EXPECT_EQ(ann.TextOf(row + "/Value"), "50%");
  }
}

TEST_F(SettingsTest, AQuestionEndsWithTheBackKeyAndWithTheScreen) {
  Phone& ann = Enter();
  // Starts from a known quality, so that Quality1 is a real change and raises the question.
  Stored(ann).QualityLevel = framework::QualityLevelType::Low;
  OpenSettings(ann);
  ann.Tap("GraphicsTab");
  ann.Tap("Quality1");
  Picture("settings-question");
  ann.Press(engine::Key::Escape);
  EXPECT_FALSE(ann.Shows("VornLayerGameSetting/ConfirmPanel"));

  ann.Tap("Quality1");
  const auto screen = engine::FindFirst<ui::VornLayerGameSetting>();
  // Hiding the screen while the question is open must drop the question with it. If it were still
  // there on the next opening, a late consent could apply a change that the player had left
  // behind.
  screen->DialogHide();
  screen->DialogShow();
  EXPECT_FALSE(ann.Shows("VornLayerGameSetting/ConfirmPanel"));
  EXPECT_EQ(Stored(ann).QualityLevel, framework::QualityLevelType::Low);
}

TEST_F(SettingsTest, LinksAreTrimmedAndAReportNamesThePlayer) {
  Phone& ann = Enter();
  OpenSettings(ann);
  // The blanks and the line break around the addresses are deliberate: they must be cut off before
  // the player's number is appended, or it would follow a space.
  data::GameConfigModel::I().BugReportUrl = " https://a.example/bugs ";
  data::GameConfigModel::I().DeveloperUrl = "https://b.example\n";
  const auto address = &ui::VornLayerGameSetting::AddressOf;
  EXPECT_EQ(address(ui::SettingLink::BugReport), "https://a.example/bugs/?uid=100001");
  EXPECT_EQ(address(ui::SettingLink::Developer), "https://b.example");
  ann.Tap("CopyUIDButton");
  EXPECT_EQ(engine::Device::Clipboard(), "100001");
  EXPECT_TRUE(Reads(ann, "SETTING_COPIED"));
}

TEST_F(SettingsTest, QualityAndLanguageChangeOnlyOnceConfirmed) {
  Phone& ann = Enter();
  OpenSettings(ann);
  ann.Tap("GraphicsTab");
  ann.Tap("Quality1");
  // Refusing must leave the stored value alone and also move the mark on the screen back to
  // Quality0.
  ann.Tap("ConfirmPanel/CancelButton");
  EXPECT_EQ(Stored(ann).QualityLevel, framework::QualityLevelType::Low);
  EXPECT_TRUE(ann.Shows("Quality0/On"));
  ann.Tap("Quality1");
  ann.Tap("ConfirmPanel/ConfirmButton");
  EXPECT_EQ(Stored(ann).QualityLevel, framework::QualityLevelType::High);
  // A confirmed quality reloads the hall. The test first waits until the old hall has gone, since
  // AwaitHall could otherwise be content with it.
  ASSERT_TRUE(ann.WaitFor([&] { return !ann.IsInHall(); }));
  ann.AwaitHall();

  OpenSettings(ann);
  ann.Tap("LanguageDropdown");
  ann.Tap("ไทย");
  // Makes the download of the design tables fail while the language changes, which leads to the
  // error panel instead of the hall.
  m_Web.Make({.Path = "/masterdata", .Status = 503});
  ann.Tap("ConfirmPanel/ConfirmButton");
  ann.Reach("VornLayerErrorPanel/AcceptButton", 600);
  // These errors were provoked, so they are dropped from the phone's record before the test goes
  // on.
  ann.Errors.clear();
  // The web server has to work again before the panel is accepted, because the phone then starts
  // over with a new sign-in.
  m_Web.Make({});
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  ann.SignIn();
  ann.AwaitHall();
  // The language was confirmed before the failure. The Thai title after a further restart shows
  // that the choice was kept through both.
  Restart(ann);
  EXPECT_EQ(Stored(ann).QualityLevel, framework::QualityLevelType::High);
  OpenSettings(ann);
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("การตั้งค่า"); }, 2));
  Picture("settings-thai");
  ann.Tap("VornLayerGameSetting/LogoutButton");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("AgreementPolicyToggle"); }, 600)) << ann.Log;
}

}  // namespace
}  // namespace hall
