#include "HallTest.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace hall {
namespace {

using SettingsTest = HallTest;

auto& Stored(Phone& phone) {
  phone.Use();
  return framework::Settings()->Data;
}

void OpenSettings(Phone& phone) {
  if (!phone.CanTap("SettingButton")) phone.Tap("SubMenuButton");
  phone.Tap("SettingButton");
}

TEST_F(SettingsTest, TakeEffectAndSurviveARestart) {
  Phone& ann = Enter();
  OpenSettings(ann);
  Picture("settings-general");
  ann.Tap("ControlsTab");
  Picture("settings-controls");
  ann.Tap("VibrateToggle");
  ann.Tap("FightTab");
  ann.Tap("AutoTargetPriority2");
  Picture("settings-fight");
  ann.Tap("GraphicsTab");
  ann.Tap("ShowPlayer0");
  ann.Tap("FPS0");
  Picture("settings-graphics");
  EXPECT_EQ(ann.GetHall().Crowd.MaxShowingActor, 10);
  ann.Tap("SoundTab");
  ann.Tap("Bgm/Slider");
  ann.Tap("Bgm/Switch");
  Picture("settings-sound");
  EXPECT_EQ(ann.TextOf("Bgm/Value"), "0%");
  ann.Tap("VornLayerGameSetting/CloseButton");
  EXPECT_TRUE(ann.CanTap("ModeButton"));

  ann.Start();
  ann.SignIn();
  ann.AwaitHall();
  const auto& settings = Stored(ann);
  EXPECT_FALSE(settings.IsVibrate || settings.BgmTurnOn);
  EXPECT_NEAR(settings.BgmVolume, 0.5f, 0.05f);
  EXPECT_EQ(settings.AutoTargetPriority, framework::AutoTargetPriority::MonsterFirst);
  EXPECT_EQ(settings.FramRate, framework::FrameRateType::Fps30);
}

TEST_F(SettingsTest, QualityAndLanguageChangeOnlyOnceConfirmed) {
  Phone& ann = Enter();
  OpenSettings(ann);
  ann.Tap("GraphicsTab");
  ann.Tap("Quality1");
  ann.Tap("ConfirmPanel/CancelButton");
  EXPECT_EQ(Stored(ann).QualityLevel, framework::QualityLevelType::Low);
  EXPECT_TRUE(ann.Shows("Quality0/On"));
  ann.Tap("Quality1");
  ann.Tap("ConfirmPanel/ConfirmButton");
  EXPECT_EQ(Stored(ann).QualityLevel, framework::QualityLevelType::High);
  ASSERT_TRUE(ann.WaitFor([&] { return !ann.IsInHall(); }));
  ann.AwaitHall();

  OpenSettings(ann);
  ann.Tap("LanguageDropdown");
  ann.Tap("ไทย");
  ann.Tap("ConfirmPanel/ConfirmButton");
  ann.SignIn();
  ann.AwaitHall();
  OpenSettings(ann);
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("การตั้งค่า"); }, 2));
  Picture("settings-thai");
  ann.Tap("VornLayerGameSetting/LogoutButton");
  EXPECT_TRUE(ann.WaitFor([&] { return ann.Shows("AgreementPolicyToggle"); }, 600)) << ann.Log;
}

}  // namespace
}  // namespace hall
