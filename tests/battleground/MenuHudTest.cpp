/*
 * Checks texts, icons and menus that a player sees during a match. One test calls the formatting
 * function of the character sheet directly; the others start a match on simulated phones, tap
 * through the screens and look at what is shown. Some steps build on the screen that the previous
 * tap has opened, so their order matters.
 */
#include <gtest/gtest.h>

#include "BattleTest.h"
#include "ui/hud/character/ClassInformationUI.h"
#include "ui/widgets/bars/StatusEffectUI.h"

namespace battleground {
namespace {

using MenuHudTest = BattleTest;

// A bonus of 0 adds no brackets at all, and 1234.567 is rounded to two decimals and grouped as
// 1,234.57. The flag adds the percent sign to both numbers.
TEST(CharacterSheet, ShowsTheBonusBesideTheWeaponsValue) {
  const engine::Color red(1, 0, 0);
  EXPECT_EQ(ui::FullStatsText(1200, 0, red, false), "1,200");
  EXPECT_EQ(ui::FullStatsText(5, -3.5f, red, true), "5% <color=#FF0000>(3.5%)</color>");
  EXPECT_EQ(ui::FullStatsText(5, 1234.567f, red, false), "5 <color=#FF0000>(+1,234.57)</color>");
}

TEST_F(MenuHudTest, ADrinkHasItsIconWhileItWorksAndTheDepartmentsBonusStays) {
  Phone& ann = Enter();
  Play({.Parties = {{&ann}, {&Enter()}}, .Configure = EmptyMap});
  const auto iconsIn = [&](const char* row) {
    return ann.Find(row)->GetComponentsInChildren<ui::StatusEffectUI>().size();
  };
  constexpr int32_t SportsDrink = 1005;
  Give(ann, SportsDrink, net::ItemGroupType::Item);
  ann.Wait(1);
  ann.Tap("QuickSlot2");
  EXPECT_TRUE(ann.WaitFor([&] { return iconsIn("CasualBuffContainer") == 1; }, 5));
  Picture("buffs");
  EXPECT_TRUE(ann.WaitFor([&] { return iconsIn("CasualBuffContainer") == 0; }, 7));
  // Read after the drink's icon has gone, so this one belongs to an effect that does not end with
  // the drink.
  EXPECT_EQ(iconsIn("DepartmentBuffContainer"), 1);
}

TEST_F(MenuHudTest, TheSheetAndTheSettingsOpenDuringAMatch) {
  Phone& ann = Enter();
  Play({.Parties = {{&ann}, {&Enter()}}});
  ann.Tap("SkillInfoButton");
  EXPECT_TRUE(ann.Shows("FullStatsUI"));
  EXPECT_FALSE(ann.Shows("SkillButtons"));
  Picture("sheet-class");
  ann.Tap("SkillTab");
  EXPECT_TRUE(ann.Shows("SkillPage/SkillNameText"));
  Picture("sheet-skills");
  ann.Tap("VornLayerCharacterInfo/CloseButton");
  EXPECT_TRUE(ann.Shows("SkillButtons"));

  ann.Tap("VornLayerMatchInformation/MenuButton");
  ann.Tap("SettingButton");
  EXPECT_FALSE(ann.Shows("LogoutButton"));
  ann.Tap("GraphicsTab");
  ann.Tap("Quality1");
  // During a match a tap on another quality must not even raise a question; the button shows a
  // lock instead.
  EXPECT_FALSE(ann.Shows("ConfirmPanel"));
  EXPECT_TRUE(ann.Shows("Quality1/Lock"));
  Picture("match-settings");
  ann.Tap("VornLayerGameSetting/CloseButton");
  EXPECT_TRUE(ann.Shows("ResumeButton"));
}

TEST_F(MenuHudTest, TheStickIsMovedWithoutAStepAndOnlyWhereThatWasConfirmed) {
  Phone& ann = Enter();
  Play({.Parties = {{&ann}, {&Enter()}}, .Configure = EmptyMap});
  const engine::Vector2 home = ann.Reach("ControllerBackground");
  const engine::Vector3 place = Self(ann).Position();
  // Opens the layout editor, drags the stick if way is positive, leaves by the given button and
  // returns how far the stick has moved from its first place. Ann must not have walked meanwhile,
  // although the drag is the same as for walking.
  const auto edit = [&](float way, const char* button) {
    for (const char* each : {"VornLayerMatchInformation/MenuButton", "SettingButton", "ControlsTab",
                             "CustomizeLayoutButton"})
      ann.Tap(each);
    ann.Wait(0.5);
    if (way > 0) ann.DragFrom(home, {way, way}, 1);
    EXPECT_LT((Self(ann).Position() - place).Length(), 0.1F);
    ann.Tap(button);
    return ann.Reach("ControllerBackground").x - home.x;
  };
  EXPECT_EQ(edit(60, "CancelButton"), 0);
  // Confirms without a drag, which would reveal the cancelled shift of the call before if it had
  // been kept somewhere.
  EXPECT_EQ(edit(0, "ConfirmButton"), 0);
  EXPECT_NEAR(edit(60, "ConfirmButton"), 60, 1);
}

}  // namespace
}  // namespace battleground
