/*
 * Checks the rules of a toggle group: who goes off when another goes on, whether none may be on,
 * and what happens to toggles that are hidden meanwhile. The fixture builds three toggles of which
 * A starts on, and writes each change they tell into one string, so that the tests can compare the
 * order too.
 */
#include "engine/ui/Toggle.h"

#include <gtest/gtest.h>

#include "Screen.h"
#include "engine/ui/ToggleGroup.h"

namespace engine {
namespace {

// Three toggles of one group. Every event is recorded with the toggle's name and value.
struct ToggleTest : testing::Test, Screen {
  std::string Events;
  // The references below are found inside this panel, so it has to be declared before them.
  Object& Panel = Show(
      "<object name='Panel'><ToggleGroup id='group'/>"
      "<object name='A' anchor='bottom-left'><Toggle m_Group='#group' m_IsOn='true'/></object>"
      "<object name='B' anchor='bottom'><Toggle m_Group='#group'/></object>"
      "<object name='C' anchor='bottom-right'><Toggle m_Group='#group'/></object></object>");
  ToggleGroup& Group = *Panel.GetComponent<ToggleGroup>();
  Toggle& A = Get<Toggle>("Panel/A");
  Toggle& B = Get<Toggle>("Panel/B");
  Toggle& C = Get<Toggle>("Panel/C");

  ToggleTest() {
    for (Toggle* toggle : {&A, &B, &C}) {
      // Added after the panel is built, so that A being on from the start is not recorded.
      toggle->OnChange.Add(toggle, [this, toggle](bool isOn) {
        Events += toggle->GetObject().Name() + (isOn ? "+ " : "- ");
      });
    }
  }
  std::string Take() { return std::exchange(Events, ""); }
};

TEST_F(ToggleTest, TheOthersGoOffBeforeTheNewOneTellsThatItIsOn) {
  B.SetOn(true);
  EXPECT_EQ(Take(), "A- B+ ");
  B.SetOn(true);
  EXPECT_EQ(Take(), "") << "nothing has changed";
  // Only C itself keeps silent. B is switched off by the group and still tells it.
  C.SetSilently(true);
  EXPECT_EQ(Take(), "B- ");
  EXPECT_EQ(Group.Active(), &C);
}

TEST_F(ToggleTest, OneStaysOnUnlessTheGroupAllowsNone) {
  A.SetOn(false);
  EXPECT_TRUE(A.IsOn());
  EXPECT_EQ(Take(), "");
  Group.AllowsAllOff = true;
  A.SetOn(false);
  EXPECT_EQ(Take(), "A- ");
  EXPECT_EQ(Group.Active(), nullptr);
  B.SetOn(true);
  Group.AllowsAllOff = false;
  // Works although the group no longer allows that all are off; the rule holds for switching a
  // single toggle.
  Group.SetAllOff();
  EXPECT_EQ(Take(), "B+ B- ");
}

TEST_F(ToggleTest, AnInactiveToggleDisturbsNobodyUntilItAppears) {
  B.GetObject().SetActive(false);
  // A and B are both on until B becomes active, and only then does A have to give way.
  B.SetOn(true);
  EXPECT_EQ(Take(), "B+ ");
  EXPECT_TRUE(A.IsOn());
  B.GetObject().SetActive(true);
  EXPECT_EQ(Take(), "A- ");
}

TEST_F(ToggleTest, OfSeveralThatAppearTheLatestStays) {
  // A stands before B in the panel and C after it. Trying both shows that the time of the change
  // decides, not the place among the children.
  for (Toggle* latest : {&A, &C}) {
    B.SetOn(true);
    Panel.SetActive(false);
    latest->SetSilently(true);
    Panel.SetActive(true);
    EXPECT_TRUE(latest->IsOn());
    EXPECT_FALSE(B.IsOn());
  }
}

TEST_F(ToggleTest, ATapSwitches) {
  Game.Step(0.02);
  Tap({750, 50});
  EXPECT_EQ(Take(), "A- C+ ");
  // A second tap would switch off the only toggle that is on, which the group refuses.
  Tap({750, 50});
  EXPECT_EQ(Take(), "");
}

}  // namespace
}  // namespace engine
