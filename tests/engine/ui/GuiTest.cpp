/*
 * Checks the immediate GUI of the developers' tools with simulated touches. The tool describes its
 * whole window again in each OnGui call, and the controls return what the touch did to them, so
 * the state stays in the component.
 */
#include "engine/ui/Gui.h"

#include <gtest/gtest.h>

#include "Screen.h"

namespace engine {
namespace {

struct Tool : Component {
  Rect Place{100, 100, 300, 200};
  Vector2 Scroll;
  bool IsOn = false;
  int Taps = 0;
  void OnGui() override {
    Gui& gui = Gui::Current();
    gui.BeginWindow(7, Place, "Tool");
    gui.BeginList(Scroll, 100);
    for (int i = 0; i < 20; ++i) gui.Label("Line");
    gui.EndList();
    Taps += gui.Button("Clear", "Empties the list.");
    IsOn = gui.Toggle(IsOn, "Collapse");
    gui.EndWindow();
    // Counts in tens, so that Taps shows which button was hit: one tap on each gives 11.
    Taps += 10 * gui.Button(Rect(500, 500, 100, 50), "Elsewhere");
  }
};

TEST(GuiTest, DevelopersToolsAnswerToTaps) {
  Screen screen;
  Gui::Current();
  Tool& tool = *Object::Create("Tool")->AddComponent<Tool>();
  // The y coordinate of a pointer starts at the bottom. The window is 600 pixels high.
  screen.Tap({200, 600 - (100 + 24 + 104 + 10)});
  EXPECT_EQ(tool.Taps, 1);
  // The title takes 24 units, the list 104 and the button 30. The last 10 lead into the toggle.
  screen.Tap({200, 600 - (100 + 24 + 104 + 30 + 10)});
  EXPECT_TRUE(tool.IsOn);
  screen.Tap({550, 600 - 520});
  EXPECT_EQ(tool.Taps, 11);
  // The finger moves up by 20 within the list, so the content follows and Scroll grows by 20.
  screen.Drag({200, 600 - 150}, {200, 600 - 130});
  screen.Touch(TouchPhase::Ended, {200, 600 - 130});
  EXPECT_EQ(tool.Scroll.y, 20);
  // This drag starts in the title, 10 below the top edge, and therefore moves the window, by 30 to
  // the right and 40 down.
  screen.Drag({200, 600 - 110}, {230, 600 - 150});
  screen.Touch(TouchPhase::Ended, {230, 600 - 150});
  EXPECT_EQ(tool.Place, Rect(130, 140, 300, 200));
}

}  // namespace
}  // namespace engine
