/*
 * Builds a view of three 400-wide pages with three tabs and drives it by swipes, tab taps and
 * direct calls. After an action the scene runs on until the slide has ended, and then the current
 * page, the offset of the content and the lit tab must all agree. Scene and switcher live in the
 * fixture, so a test starts from a newly built view.
 */
#include <gtest/gtest.h>

#include "../../engine/ui/Screen.h"
#include "engine/ui/Toggle.h"
#include "ui/social/chat/ChatCategorySwitcher.h"

namespace ui {
namespace {

using engine::TouchPhase;

struct ChatCategorySwitcherTest : testing::Test, engine::Screen {
  engine::Object& View = Show(R"(
    <object name="View" anchor="bottom-left" size="400,300">
      <Image/><ChatCategorySwitcher ScrollRect="." CategoryContentSizeFitter="Tabs"/><ScrollRect Content="Pages"/>
      <object name="Pages" anchor="top-left" size="1200,300">
        <object anchor="top-left" size="400,300" at="0,0"/>
        <object anchor="top-left" size="400,300" at="400,0"/>
        <object anchor="top-left" size="400,300" at="800,0"/>
      </object>
      <object name="Tabs" anchor="top-left" size="300,40">
        <ToggleGroup/><RowLayout/>
        <object name="0" size="100,40"><Toggle m_Group=".."/></object>
        <object name="1" size="100,40"><Toggle m_Group=".."/></object>
        <object name="2" size="100,40"><Toggle m_Group=".."/></object>
      </object>
    </object>)");
  // Must stay below View, because members are initialised in the order of their declaration and
  // this lookup needs the finished scene.
  ChatCategorySwitcher& Switcher = *View.GetComponent<ChatCategorySwitcher>();

  void SetUp() override { Game.Step(0.02); }
  void ExpectToRestAt(int page) {
    // 60 frames of 0.02 make 1.2 seconds, enough for a slide to come to rest.
    for (int frame = 0; frame < 60; ++frame) Game.Step(0.02);
    EXPECT_EQ(Switcher.CurrentPage(), page);
    EXPECT_NEAR(engine::RectOf(Find("View/Pages")).AnchoredPosition().x, -400 * page, 0.01);
    EXPECT_TRUE(Get<engine::Toggle>("View/Tabs/" + std::to_string(page)).IsOn());
  }
};

TEST_F(ChatCategorySwitcherTest, ASwipeEndsAtTheNearestPageAndIsNoClick) {
  int clicks = 0;
  Switcher.OnClick.Add(&Switcher, [&] { ++clicks; });
  // The swipes build on each other. The first moves 100 to the left, less than half a page, and
  // falls back to 0. The second moves 370 and reaches 1. The third moves 10 sideways but 150
  // upwards, so page 1 stays.
  const std::pair<engine::Vector2, int> swipes[] = {
      {{290, 100}, 0}, {{20, 110}, 1}, {{380, 250}, 1}};
  for (const auto& [end, page] : swipes) {
    Drag({390, 100}, end);
    // The finger rests for 0.4 seconds before it lifts, so the distance decides and not the speed
    // of the swipe.
    for (int frame = 0; frame < 20; ++frame) Game.Step(0.02);
    Touch(TouchPhase::Ended, end);
    ExpectToRestAt(page);
  }
  EXPECT_EQ(clicks, 0);
  Tap({200, 100});
  EXPECT_EQ(clicks, 1);
}

TEST_F(ChatCategorySwitcherTest, TabsAndStepsStayWithinThePages) {
  // The tabs fill the top 40 of 300, and x = 250 lies in the third one, which spans 200 to 300.
  Tap({250, 280});
  ExpectToRestAt(2);
  Switcher.NextScreen();
  ExpectToRestAt(2);
  Switcher.PreviousScreen();
  ExpectToRestAt(1);
  Switcher.SetPage(-5);
  // Read before another frame runs: SetPage jumps to its page at once, and -5 is clamped to 0.
  EXPECT_EQ(engine::RectOf(Find("View/Pages")).AnchoredPosition().x, 0);
  ExpectToRestAt(0);
}

}  // namespace
}  // namespace ui
