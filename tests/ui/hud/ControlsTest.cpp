/*
 * Sends touches and keys to the screens of a fight and checks what these report back. The fixture
 * registers callbacks on the stick and the skill buttons, which record the direction, the aim and
 * a list of gestures. Tests act through the helpers inherited from HudScene, let time pass with
 * Step or Play, and then read those records. A finger stays down from Began until Ended or
 * Cancelled, also while screens open, hide or are disabled in between, and many tests depend on
 * exactly that.
 */
#include <gmock/gmock.h>

#include "FightHud.h"
#include "battle/client/items/OwnInventory.h"
#include "engine/device/Window.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollRect.h"
#include "ui/hud/controls/VornLayerClassPreview.h"
#include "ui/hud/items/VornLayerDropList.h"

namespace ui {
namespace {

using engine::Key;
using engine::Vector2;
using testing::ElementsAre;
using enum engine::TouchPhase;

class ControlsTest : public testing::Test, public HudScene {
 protected:
  // The members are complete when this body runs, so Hud can take the callbacks here.
  ControlsTest() {
    Hud.Stick.OnUsingJoyStick.Add(this, [this](Vector2 direction) { Direction = direction; });
    // Writes a gesture as its kind, slot and step, so "use 1.2" is the second step of slot 1. It
    // is a local of the constructor, which is why the callbacks below hold a copy of it and not a
    // reference.
    const auto note = [this](const char* what, int slot, int step) {
      Gestures.push_back(what + std::to_string(slot) + "." + std::to_string(step));
    };
    Hud.Controls.SetOnSkillStartCallback(
        [=](int slot, int step, bool, Vector2) { note("start ", slot, step); });
    Hud.Controls.SetOnSkillUsedCallback([=, this](int slot, int step, Vector2 aim) {
      note("use ", slot, step);
      Aim = aim;
    });
    Hud.Controls.SetOnSkillCancelCallback([this](int) { Gestures.push_back("cancel"); });
  }

  // Measured at each call, because tests relocate the stick and resize the window.
  Vector2 Stick() const { return MiddleOf(Find(Hud.Stick, "ControllerBackground")); }
  Vector2 Skill(int slot) const { return MiddleOf(Hud.Controls.GetButton(slot)->GetObject()); }

  // Shows a Fencer whose first skill has two steps and this activation type. Returns the skill's
  // slot.
  int Equip(data::ButtonActivationType type) {
    // 102 and 112 are the two steps of the skill. The comma keeps both assignments under the one
    // condition.
    const auto retype = [&](const engine::Shared<data::Skill>& skill) {
      if (skill->Id == 102 || skill->Id == 112) skill->ActivateType = type, skill->DurationTime = 2;
    };
    const auto tables = framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
    // The type is changed in the table rows and also in the skills that the equipment holds, and
    // both before the character is added who is to use them.
    tables->ForEachRow<data::Skill>(retype);
    std::ranges::for_each(tables->GetMasterData<data::Equipment>(102)->Skills, retype);
    Fencer = &AddCharacter(Foe, 2, {10, 0, 10});
    Hud.Controls.SetSkillButtons(Fencer);
    Play(60);
    return 1;
  }
  // Needs Equip first, which sets Fencer. Buttons count their slots from 0 but the skills count
  // from 1, so button 1 spends sequence 2. The cooldown of 8 seconds starts here.
  void UseFirstStep(int slot) {
    Fencer->ActorSkill().SpendCharge(slot + 1, 102, 8, 0);
    Hud.Controls.CheckSkillCombo(slot + 1, 1, 0);
  }

  // Bases are constructed before members, so the scene is ready when the screens are opened in it.
  FightHud Hud{*this};
  battle::ActorRef Fencer;
  // Holds the last direction that was reported; zero means that the stick is at rest.
  Vector2 Direction;
  Vector2 Aim;
  std::vector<std::string> Gestures;
};

TEST_F(ControlsTest, TheStickAnswersInTheFrameOfTheTouchWithOneOfSixteenDirections) {
  // 19 from the middle is still too near to give a direction.
  Touch(Began, Stick() + Vector2(19, 0));
  EXPECT_EQ(Direction, Vector2::Zero);
  // Sixteen directions lie 22.5 degrees apart, so a finger may be up to 11.25 degrees off. (300,
  // 40) is about 7.6 degrees above the right and becomes (1, 0); (50, 45) is at about 42 degrees
  // and becomes the diagonal at 45.
  Touch(Moved, Stick() + Vector2(300, 40));
  EXPECT_LT(Distance(Direction, {1, 0}), 1e-5f);
  Touch(Moved, Stick() + Vector2(50, 45));
  EXPECT_LT(Distance(Direction, Vector2::One.Normalized()), 1e-5f);
}

TEST_F(ControlsTest, TheStickIsOnlyTakenOutsideItsRingWhenItIsUnlocked) {
  for (const bool isUnlocked : {false, true}) {
    Hud.Stick.SetForceUnlockDpad(isUnlocked);
    // The corner is about 127 from the middle, inside the square of the picture but outside the
    // round ring, so a locked stick must leave it alone.
    const Vector2 corner = Stick() + Vector2(-90, -90);  // of the picture of the ring
    for (const auto& [point, isFree] : {std::pair(Vector2(500, 300), true),
                                        {corner, true},
                                        {Vector2(700, 300), false},
                                        {Vector2(100, 620), false}}) {
      Touch(Began, point);
      Touch(Moved, point + Vector2(0, 40));
      // One finger is down at a time, as each round ends its touch, so the front touch is the one
      // under test.
      const bool isTaken = engine::Input::Current().Touches().front().IsTaken;
      EXPECT_EQ(Direction != Vector2::Zero, isUnlocked && isFree) << point.x;
      EXPECT_EQ(isTaken, isUnlocked && isFree) << "Otherwise it selects whoever is there.";
      Touch(Cancelled, point);
    }
  }
}

TEST_F(ControlsTest, AWindowTakesTheTouchesOnItAndTheStickThoseBesideIt) {
  Hud.Stick.SetForceUnlockDpad(false);
  // Half the width of the ring's picture is the radius within which a locked stick takes a touch.
  const float radius = engine::RectOf(Find(Hud.Stick, "ControllerBackground")).Width() / 2;
  for (const int width : {1280, 1600}) {
    engine::Window::Current().SetSize(width, 720);
    for (const auto& [name, part] : {std::pair("Inventory", "Window"),
                                     {"CharacterInfo", "Window"},
                                     {"MainSystemButton", "Menu"}}) {
      auto& screen = OpenBattle<framework::ZarnBaseDialog>(name);
      screen.DialogShow();
      Play(1);
      const auto corners = engine::RectOf(Find(screen, part)).WorldCorners();
      // Walks over the whole window in a grid of 24, which gives 54 by 30 points at a width of
      // 1280. The point starts at zero, and the inner loop resets x for each row.
      for (Vector2 point; point.y < 720; point.y += 24) {
        for (point.x = 0; point.x < float(width); point.x += 24) {
          // The left and lower edges belong to the window and the right and upper ones do not, so
          // a point on a border has one clear owner.
          const bool isOnWindow = point.x >= corners[0].x && point.x < corners[2].x &&
                                  point.y >= corners[0].y && point.y < corners[2].y;
          const bool isForStick = !isOnWindow && Distance(point, Stick()) < radius;
          Touch(Began, point);
          Touch(Moved, point + Vector2(0, 40));
          EXPECT_EQ(Direction != Vector2::Zero, isForStick)
              << name << " " << point.x << " " << point.y;
          // A tap that ends beside a window closes it, and the remaining points would then be
          // tested without one. Touches that are not for the stick are therefore cancelled, while
          // those that steered end normally and must leave the window open.
          Touch(isForStick ? Ended : Cancelled, point + Vector2(0, 40));
          ASSERT_TRUE(screen.IsVisible()) << "who steers does not close it";
        }
      }
      screen.DialogHide();
    }
  }
}

TEST_F(ControlsTest, AStickThatWasMovedToAButtonStillSteers) {
  const Vector2 button = MiddleOf(Find(Hud.Zoom, "ToggleButton"));
  // The stick lies behind the other screens, so the button now covers it, and the touch must reach
  // the stick all the same.
  Hud.Stick.OnRelocateJoystick(button);
  Touch(Began, button);
  Touch(Moved, button - Vector2(0, 40));
  EXPECT_LT(Direction.y, -0.9F);
}

TEST_F(ControlsTest, OnlyAShortTapOnTheStickIsAlsoMeantForWhatLiesOverIt) {
  Hud.Stick.SetForceUnlockDpad(true);
  auto& backpack = OpenBattle<framework::ZarnBaseDialog>("Inventory");
  const Vector2 onRing = Stick() - Vector2(90, 0), elsewhere = {40, 400};
  for (const Vector2 besideWindow : {onRing, elsewhere}) {
    // The two times lie on either side of the limit for a tap: after 0.5 seconds the window stays,
    // after 0.1 it closes. The stick takes the touch in both cases.
    for (const double seconds : {0.5, 0.1}) {
      // Shown again in each round, because a short tap has closed it.
      backpack.DialogShow();
      Play(1);
      Touch(Began, besideWindow);
      EXPECT_TRUE(engine::Input::Current().Touches().front().IsTaken);
      Play(seconds);
      Touch(Ended, besideWindow);
      EXPECT_EQ(backpack.IsVisible(), seconds > 0.3) << "a tap beside the window closes it";
    }
  }
}

TEST_F(ControlsTest, AFingerKeepsTheStickOrTheWindowThatItHasTouched) {
  Hud.Stick.SetForceUnlockDpad(false);
  // One point will lie under the open window and the other stays beside it, both within the ring.
  const Vector2 covered = Stick() + Vector2(40, 0), free = Stick() - Vector2(90, 0);
  Touch(Began, covered);
  auto& backpack = OpenBattle<framework::ZarnBaseDialog>("Inventory");
  backpack.DialogShow();
  Play(1);
  // The window opened over a finger that was already steering, and that finger keeps the stick.
  EXPECT_NE(Direction, Vector2::Zero);
  Touch(Ended, covered);

  Touch(Began, covered, 1);
  Touch(Began, free, 2);
  EXPECT_LT(Distance(Direction, Vector2::Left), 1e-5f) << "The other thumb is on the stick.";
  Touch(Ended, free, 2);
  backpack.DialogHide();
  // This finger went down on the window. It must not begin to steer when the window disappears
  // from under it, even though it now moves over the ring.
  Touch(Moved, covered + Vector2(0, 40), 1);
  EXPECT_EQ(Direction, Vector2::Zero);
}

TEST_F(ControlsTest, StickAndSkillsAreReleasedWhenTheScreenIsHiddenOrLosesFocus) {
  // Three ways in which the controls can stop while one thumb steers and another aims. Each has to
  // bring the stick to rest and cancel the skill without using it.
  const std::pair<const char*, std::function<void()>> endings[] = {
      {"lost focus", [] { engine::Application::Current().SetFocus(false); }},
      {"hidden", [&] { Hud.Stick.DialogHide(), Hud.Controls.DialogHide(); }},
      {"disabled", [&] {
         Hud.Stick.SetEnabled(false);
         Hud.Controls.SetActiveUI(false);
       }}};
  for (const auto& [name, end] : endings) {
    SCOPED_TRACE(name);
    Gestures.clear();
    Touch(Began, Stick() + Vector2(60, 0), 1);
    Touch(Began, Skill(1), 2);
    ASSERT_NE(Direction, Vector2::Zero);
    end();
    Step();
    EXPECT_EQ(Direction, Vector2::Zero);
    // The fingers are lifted while the controls are off, so the release cannot reach them in the
    // usual way. A press that was kept would show below as a direction or as a "use".
    Touch(Ended, Stick(), 1);
    Touch(Ended, Skill(1), 2);
    // Undoes the second and third ending, whichever of them was played.
    Hud.Stick.DialogShow(), Hud.Controls.DialogShow();
    Hud.Stick.SetEnabled(true), Hud.Controls.SetActiveUI(true);
    Play(0.1);
    EXPECT_EQ(Direction, Vector2::Zero);
    EXPECT_THAT(Gestures, ElementsAre("start 1.1", "cancel"));
    EXPECT_FALSE(Find(Hud.Controls, "CancelWidget").IsActive());
    // No trace of the press may stay: the cancel area is gone and the button has its normal size.
    EXPECT_EQ(Hud.Controls.GetButton(1)->GetObject().LocalScale().x, 1);
  }
}

TEST_F(ControlsTest, AThumbThatRestsOnTheStickSteersOnceItWorksAgain) {
  Hud.Stick.SetEnabled(false);
  Touch(Began, Stick() + Vector2(0, 60));
  // No new Began follows, so the stick has to look at fingers that are already down.
  Hud.Stick.SetEnabled(true);
  Step();
  EXPECT_EQ(Direction, Vector2::Up);
}

TEST_F(ControlsTest, TheAttackIsUsedAtThePressAndASkillAtTheReleaseUnlessItIsCancelled) {
  Touch(Began, MiddleOf(Find(Hud.Controls, "PVEButton")));
  EXPECT_EQ(Hud.Controls.GetAutoTargetPriority(), framework::AutoTargetPriority::MonsterFirst);
  // The attack was used at the press, so it does not matter where the finger is lifted.
  Touch(Ended, {});
  Touch(Began, Skill(1));
  // The aim is the way from the middle of the button to the finger: 50 upwards gives 0.5.
  Touch(Ended, Skill(1) + Vector2(0, 50));
  EXPECT_EQ(Aim, Vector2(0, 0.5f));
  Touch(Began, Skill(1));
  // Lifting the finger over the cancel area ends the second aim without a use.
  Touch(Ended, MiddleOf(Find(Hud.Controls, "CancelWidget")));
  EXPECT_THAT(Gestures,
              ElementsAre("start 0.1", "use 0.1", "start 1.1", "use 1.1", "start 1.1", "cancel"));
}

TEST_F(ControlsTest, CooldownsAndTimedDisablesRunOnWhileTheButtonsAreHidden) {
  // Button 0 waits 4 seconds and all buttons are disabled for 2. After 3 hidden seconds only the
  // disable has run out, so button 1 works and button 0 does not; one second later button 0 is
  // ready too.
  Hud.Spend(0, 4);
  Hud.Controls.SetAllButtonsDisable(true, 2);
  Hud.Controls.DialogHide();
  Play(3);
  Hud.Controls.DialogShow();
  Step();
  EXPECT_FALSE(Hud.Controls.GetButton(0)->IsInteractable());
  EXPECT_TRUE(Hud.Controls.GetButton(1)->IsInteractable());
  Play(1);
  EXPECT_TRUE(Hud.Controls.GetButton(0)->IsInteractable());
}

TEST_F(ControlsTest, AButtonShowsTheWaitOfItsSkill) {
  const ButtonCharges& charges = Hud.Controls.GetButton(1)->Charges();
  const int32_t skillId = Hud.Spend(1, 10);
  Play(1);
  EXPECT_NEAR(charges.Wait, 9, 0.1);
  Hud.Controls.ResetAllSkillComboButton(data::ButtonActivationType::None);
  EXPECT_NEAR(charges.Wait, 9, 0.1) << "a knock-down makes no skill ready";
  // The new cooldown counts from the use and not from now: one second has passed, so 15 leaves 14.
  Own->ActorSkill().SetCooldown(skillId, 15);
  Step();
  EXPECT_NEAR(charges.Wait, 14, 0.1) << "a status that made it shorter has ended";
}

TEST_F(ControlsTest, SilenceOutlastsACooldownAndSparesTheAttack) {
  // This wait ends after one second, well within the five below. Its end must not enable a button
  // that is still silenced. Slot 0 is the attack.
  Hud.Spend(1, 1);
  Hud.Controls.OnSilence(true);
  Play(5);
  EXPECT_TRUE(Hud.Controls.GetButton(0)->IsInteractable());
  EXPECT_FALSE(Hud.Controls.GetButton(1)->IsInteractable());
}

TEST_F(ControlsTest, AHeldChargeTurnsIntoItsSecondStep) {
  const int slot = Equip(data::ButtonActivationType::Charge);
  const std::string name = std::to_string(slot);
  Touch(Began, Skill(slot));
  // Five seconds of holding move the charge on by itself, so the release uses only the second step
  // and there is no "use" of the first.
  Play(5);
  EXPECT_TRUE(Find(Hud.Gauge, "ChargeGaugeGroup").IsActive());
  Touch(Ended, Skill(slot));
  EXPECT_THAT(Gestures,
              ElementsAre("start " + name + ".1", "start " + name + ".2", "use " + name + ".2"));
}

TEST_F(ControlsTest, ARepeatWindowThatRunsOutCancelsTheAimAndShowsTheFirstStepsWait) {
  const int slot = Equip(data::ButtonActivationType::Repeat);
  UseFirstStep(slot);
  // Shortly after the first step the same button offers the second, so this press starts step 2.
  Play(0.4);
  Touch(Began, Skill(slot));
  // Waits for the cancel that comes when the window runs out under the resting finger. The limit
  // of 1000 frames lets the test fail instead of running forever.
  for (int frame = 0; frame < 1000 && Gestures.size() < 2; ++frame) Step();
  // The aim is already cancelled, so lifting the finger must add no gesture.
  Touch(Ended, Skill(slot));
  EXPECT_THAT(Gestures, ElementsAre("start " + std::to_string(slot) + ".2", "cancel"));
  EXPECT_GT(Hud.Controls.GetButton(slot)->Charges().Wait, 1);
}

TEST_F(ControlsTest, ARepeatWindowRunsOutWhileTheButtonIsHidden) {
  const int slot = Equip(data::ButtonActivationType::Repeat);
  UseFirstStep(slot);
  const ButtonCharges& charges = Hud.Controls.GetButton(slot)->Charges();
  Hud.Controls.DialogHide();
  Play(3);
  Hud.Controls.DialogShow();
  Play(0.1);
  // Cooldown less wait is the time since the use: 3 hidden seconds and 0.1 visible. It would be
  // smaller if the cooldown began only when the window ran out.
  EXPECT_NEAR(charges.Cooldown - charges.Wait, 3.1, 0.1)
      << "The cooldown has begun with the use, as on the server.";
}

TEST_F(ControlsTest, KeysAreFingersUntilTheFocusIsLost) {
  const engine::Object& letters = Find(Hud.Stick, "Key");
  EXPECT_FALSE(letters.IsActive());
  SetKey(Key::W, true);
  EXPECT_TRUE(letters.IsActive());
  // W is still held, so up and right add up to the diagonal.
  SetKey(Key::Right, true);
  EXPECT_LT(Distance(Direction, Vector2::One.Normalized()), 1e-5f);
  engine::Application::Current().SetFocus(false);
  // Neither key is released here. Losing the focus alone must lift the touches that stand for
  // them.
  Play(0.1);
  EXPECT_EQ(Direction, Vector2::Zero);
  EXPECT_TRUE(engine::Input::Current().Touches().empty());
}

TEST_F(ControlsTest, AKeyUsesItsSkillAtOnceUnlessThatIsCharged) {
  SetKey(Key::Q, true);
  SetKey(Key::Space, true);
  // Both skills were used at their press, so releasing Q adds nothing to the list.
  SetKey(Key::Q, false);
  EXPECT_THAT(Gestures, ElementsAre("start 1.1", "use 1.1", "start 0.1", "use 0.1"));
  SetKey(Key::Space, false);

  Equip(data::ButtonActivationType::Charge);
  Gestures.clear();
  SetKey(Key::Q, true);
  // A charge only starts at the press and is used at the release. Half a second is too short for
  // the second step, so it is still "1.1".
  Play(0.5);
  EXPECT_THAT(Gestures, ElementsAre("start 1.1"));
  SetKey(Key::Q, false);
  EXPECT_THAT(Gestures, ElementsAre("start 1.1", "use 1.1"));
}

TEST_F(ControlsTest, KeysRestUnderAWindowAndWhileATextIsEdited) {
  auto& menu = OpenBattle<framework::ZarnBaseDialog>("MainSystemButton");
  SetKey(Key::Space, true);
  SetKey(Key::W, true);
  EXPECT_TRUE(engine::Input::Current().Touches().empty());
  // W has been held since the menu was open, and steers without a new press once the menu is gone.
  menu.DialogHide();
  Play(0.1);
  EXPECT_EQ(Direction, Vector2::Up);

  const auto field = engine::Object::Create("Field", &Hud.Log.GetObject());
  engine::RectOf(*field);
  field->AddComponent<engine::InputField>()->BeginEdit();
  SetKey(Key::Q, true);
  EXPECT_EQ(Direction, Vector2::Zero);
  // The list also covers Space, which has been held since the menu was open: it must not attack
  // later on.
  EXPECT_THAT(Gestures, ElementsAre());
}

TEST_F(ControlsTest, TheNearestFallenMateIsRescuedButNotByOneWhoIsDown) {
  // The nearest mate comes last and an empty entry lies before it, so taking the first entry or
  // stopping at the null would fail.
  data::UserCache()->ActorOnIncapacitatedList = {&AddCharacter(Mate, 1, {125, 0, 120}), nullptr,
                                                 &AddCharacter(4, 1, {123, 0, 120})};
  int32_t rescued = 0;
  Hud.Interact.OnStartRescue = [&](battle::CharacterRef mate) { rescued = mate->UID(); };
  Step();
  Tap(Find(Hud.Interact, "RescueButton"));
  EXPECT_EQ(rescued, 4);
  Own->ApplyIncapacitated(true);
  Step();
  EXPECT_FALSE(Find(Hud.Interact, "RescueButton").IsActive());
}

TEST_F(ControlsTest, ATapTakesNoLootThatHasJustMovedBelowTheFinger) {
  constexpr int32_t Milk = 1001, Curry = 1002, Plasters = 1003, Drink = 1005;
  auto& list = OpenBattle<VornLayerDropList>("DropList");
  battle::client::OwnInventory inventory;
  battle::client::PickUpSettings settings;
  settings.ConsumablePickupType = framework::PickUpType::Manual;
  // The list follows this settings object: the changes made to it below take effect without
  // another Setup.
  list.Setup(inventory, settings);
  std::vector<int32_t> taken;
  list.m_LootItemCallback.Add(&list, [&](const net::SlotData& loot) {
    taken.push_back(loot.ItemId);
    // Removes the loot that was taken, which opens the gap that the later taps depend on.
    list.LootItem(loot.UID, loot.ItemId);
  });
  // The counter lives in the lambda, so each piece of loot has its own UID even when the item is
  // the same.
  auto add = [&, uid = 0](int32_t item) mutable {
    net::SpawnData onGround;
    onGround.UID = ++uid;
    onGround.ID = item;
    onGround.ObjectType = framework::ObjectType::Item;
    list.Generate(onGround);
  };
  for (const int32_t item : {Curry, Milk, Plasters, Drink}) add(item);
  list.DialogShow();
  Step();
  const engine::Object& rows = Find(list, "Container");
  // Places on the screen, measured once. The rows move later, but the finger comes down at the
  // same spots.
  const Vector2 places[] = {MiddleOf(*rows.Child(0)), MiddleOf(*rows.Child(1)),
                            MiddleOf(*rows.Child(2))};
  Tap(*rows.Child(0));
  EXPECT_THAT(taken, ElementsAre()) << "The list has just appeared below the finger.";
  Play(1);
  settings.ConsumablePickupType = framework::PickUpType::Auto;
  // Stops at the first pick-up and then switches back to manual, so that the other loot stays in
  // the list.
  for (int frame = 0; frame < 100 && taken.empty(); ++frame) Step();
  EXPECT_THAT(std::exchange(taken, {}), ElementsAre(Curry)) << "The player has switched it on.";
  settings.ConsumablePickupType = framework::PickUpType::Manual;

  // Seconds to wait before the tap, the place that is tapped, and what this tap should take.
  struct Case {
    double Pause;
    int Row;
    std::vector<int32_t> Taken;
  };
  // A tap leaves a gap, which closes half a second after the last touch, or when only gaps are left
  // in view.
  const Case taps[] = {{0.1, 0, {}},      {0.3, 0, {Milk}},  {0.2, 1, {Plasters}},
                       {0.2, 0, {}},      {0.6, 0, {}},      {0.3, 0, {Drink}},
                       {0.2, 1, {Curry}}, {0.2, 2, {Curry}}, {0.4, 0, {Curry}}};
  // Milk has just moved up, so the first tap takes nothing and the second takes it. Its gap keeps
  // Plasters in row 1 for the third tap; the fourth hits a gap. After 0.6 seconds the gaps have
  // closed, but Drink has only just arrived, so it is taken one tap later. Two Curries then empty
  // rows 1 and 2. Only gaps are in view, so the list closes early and the last tap finds Curry
  // after 0.4 seconds.
  for (const Case& tap : taps) {
    add(Curry);  // More loot at the end does not disturb the other rows.
    Play(tap.Pause);
    Touch(Began, places[tap.Row]);
    Touch(Ended, places[tap.Row]);
    EXPECT_EQ(std::exchange(taken, {}), tap.Taken);
  }

  // Scrolls away from the top, so that the new loot makes the rows jump just before the tap.
  Find(list, "DropListPanel").GetComponent<engine::ScrollRect>()->SetVerticalPosition(0);
  Play(1);
  add(Milk);
  Play(0.1);
  Tap(*rows.Child(0));
  EXPECT_THAT(taken, ElementsAre()) << "More loot has taken the list back to its top.";
}

TEST_F(ControlsTest, TheClassPickerMarksTheClassOfOneWhoReturns) {
  const auto own = engine::New<net::UserFullDetail>();
  // The earlier choice is in the cache before the picker is initialised. The button of that class
  // is the wider one.
  own->WeaponId = 102;
  data::UserCache()->SetFullDetail(own);
  auto& picker = OpenBattle<VornLayerClassPreview>("ClassPreview");
  picker.Initialise({101, 102});
  Play(1);
  const engine::Object& classes = Find(picker, "PreviewClassButtonContainer");
  const auto width = [&](int place) { return engine::RectOf(*classes.Child(place)).Width(); };
  EXPECT_GT(width(1), width(0));
}

TEST_F(ControlsTest, ATapChoosesAClassAndSlidingUpItsOtherSubClass) {
  auto& picker = OpenBattle<VornLayerClassPreview>("ClassPreview");
  std::vector<int> chosen;
  picker.SetChangeCallback([&](int position) { chosen.push_back(position); });
  // The callback reports a position in this list, not a button: the second button gives 2, the
  // place of 102, and its other sub-class gives 3, the place of 105.
  picker.Initialise({101, 103, 102, 105, 9999});
  picker.OnClickGuide = [] {};
  Play(1);
  const engine::Object& classes = Find(picker, "PreviewClassButtonContainer");
  const engine::Object& hint = Find(picker, "PreviewHint");
  const engine::Object& guide = Find(picker, "QuestionButton");
  Tap(*classes.Child(0));
  Tap(*classes.Child(0));
  EXPECT_THAT(std::exchange(chosen, {}), ElementsAre(0, 0))
      << "The first choice may have been lost on the way.";
  Tap(*classes.Child(1));
  EXPECT_THAT(std::exchange(chosen, {}), ElementsAre(2)) << "A tap of one frame is enough.";

  // Selects the first class and lets the buttons settle, so that each call starts from the same
  // state, and forgets that choice. Then holds a finger near the middle of the second button and
  // lifts it after moving it by way. Returns a copy of what was chosen.
  const auto touch = [&](Vector2 place, double seconds, Vector2 way) {
    Tap(*classes.Child(0));
    Play(1);
    EXPECT_TRUE(hint.IsActiveInScene() && guide.IsActiveInScene());
    chosen.clear();
    const Vector2 finger = MiddleOf(*classes.Child(1)) + place;
    Touch(Began, finger);
    Play(seconds);
    EXPECT_FALSE(hint.IsActiveInScene() || guide.IsActiveInScene())
        << "They would cover the sub-classes.";
    Touch(Ended, finger + way);
    return chosen;
  };
  int present = 2, other = 3;
  for (const float height : {70.0f, 170.0f}) {
    // Fingers rarely hit the middle, and the buttons move apart below them.
    for (const Vector2 place : {Vector2(0, 0), {-34, -30}, {34, 34}}) {
      for (const double seconds : {0.06, 0.12, 1.0})
        EXPECT_THAT(touch(place, seconds, {}), ElementsAre(present)) << place.x << " " << seconds;
    }
    // Sliding up makes the other sub-class the present one. Taps give 2 in the first round and the
    // slide gives 3; in the second round it is the other way round.
    std::swap(present, other);
    EXPECT_THAT(touch({}, 0.2, {0, height}), ElementsAre(present));
    // Sliding sideways, even further than upwards, chooses nothing.
    EXPECT_THAT(touch({}, 1, {height + 20, 0}), ElementsAre());
  }
}

}  // namespace
}  // namespace ui
