/*
 * Checks where rectangles end up on the screen, from the attributes in a template through changes
 * of size, position and parent to a scaled canvas. Places are compared as the lower left corner
 * and the size, with y pointing up. Except for the last test, the canvas is that of Screen, where
 * one unit is one pixel.
 */
#include "engine/ui/RectTransform.h"

#include <gtest/gtest.h>

#include "Screen.h"

namespace engine {

// Used in the messages of failed tests.
static void PrintTo(const Rect& rect, std::ostream* out) {
  *out << rect.x << "," << rect.y << " " << rect.width << "x" << rect.height;
}

namespace {

// Corner 0 is the lower left and corner 2 the upper right. Two corners are enough as long as
// nothing is rotated.
Rect OnScreen(const RectTransform& rect) {
  const auto corners = rect.WorldCorners();
  return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
}

TEST(RectTransformTest, StandsWhereItsTemplateSays) {
  // With the anchor at the top left, a height of 80 and an offset of -20 give y = 600 - 20 - 80 =
  // 500. Margins go left, top, right, bottom: 10,20,30,40 leaves 800 - 40 = 760 by 600 - 60 = 540,
  // from (10, 40). The third case names its anchor last, since the order of attributes must not
  // matter.
  struct Case {
    const char* Attributes;
    Rect Expected;  // on a canvas of 800 x 600
  } cases[] = {
      {"", {0, 0, 800, 600}},
      {"anchor='top-left' size='200,80' at='20,-20'", {20, 500, 200, 80}},
      {"size='200,80' at='20,-20' anchor='bottom-right'", {620, -20, 200, 80}},
      {"anchor='bottom-right' size='200,80' margin='10'", {590, 10, 200, 80}},
      {"anchor='stretch' margin='10,20,30,40'", {10, 40, 760, 540}},
      {"anchor='stretch-top' height='50' margin='5,10,5,0'", {5, 540, 790, 50}},
      {"anchor='stretch-left' width='50'", {0, 0, 50, 600}},
      {"anchor='0.25,0.5,0.75,1' size='-10,0'", {205, 300, 390, 300}},
      {"size='100,60'", {350, 270, 100, 60}},
      {"size='100,60' pivot='0,0'", {400, 300, 100, 60}},
  };
  for (const Case& test : cases) {
    // A new screen for each case, so that no earlier object is left on the canvas.
    Screen screen;
    Object& shown = screen.Show("<object " + std::string(test.Attributes) + "/>");
    EXPECT_EQ(OnScreen(RectOf(shown)), test.Expected) << test.Attributes;
  }
}

TEST(RectTransformTest, AnObjectWithoutARectangleFillsItsParent) {
  Screen screen;
  Object& group = screen.Show(
      "<object size='200,100'><object><object name='Inner' margin='10'/></object></object>");
  // The object between has no attributes and takes the full 200 x 100, from which the margin takes
  // 10 on each side.
  EXPECT_EQ(FindRect(*group.Child(0)->Child(0))->Size(), Vector2(180, 80));
}

TEST(RectTransformTest, FollowsItsParentAndTheObjectsPosition) {
  Screen screen;
  Object& panel = screen.Show(
      "<object name='Panel' size='200,100'>"
      "<object name='Inner' anchor='stretch-right' width='20'/></object>");
  RectTransform& outer = *FindRect(panel);
  RectTransform& inner = *FindRect(*panel.Child(0));
  // The panel spans x = 300 to 500, so a strip of 20 at its right starts at 480. With a width of
  // 300 the panel ends at 550 and the strip starts at 530.
  EXPECT_EQ(OnScreen(inner), Rect(480, 250, 20, 100));
  outer.SetWidth(300);
  EXPECT_EQ(OnScreen(inner), Rect(530, 250, 20, 100));
  panel.SetPosition({100, 100, 0});
  // The anchor is the middle of the canvas: 100 - 400 = -300 and 100 - 300 = -200.
  EXPECT_EQ(outer.AnchoredPosition(), Vector2(-300, -200));
  EXPECT_EQ(OnScreen(inner), Rect(230, 50, 20, 100));

  const Vector3 before = panel.Child(0)->Position();
  panel.Child(0)->SetParent(screen.Root);
  // SetParent keeps the place in the world unless it is told otherwise.
  EXPECT_EQ(inner.GetObject().Position(), before);
  inner.CopyFrom(outer);
  EXPECT_EQ(OnScreen(inner), OnScreen(outer));

  Vector2 point;
  // Local points are counted from the panel's pivot, which is now at (100, 100).
  ASSERT_TRUE(outer.ScreenToLocal({110, 95}, point));
  EXPECT_EQ(point, Vector2(10, -5));
}

TEST(RectTransformTest, ScalesWithTheScreen) {
  Screen screen;
  screen.Root->SetActive(false);
  const Ref<Object> scaled = Object::Create("Scaled");
  scaled->AddComponent("CanvasScaler");
  const Ref<Canvas> canvas = scaled->AddComponent<Canvas>();
  // 800 x 600 is narrower than the reference size of 1280 x 720, so the canvas becomes higher.
  EXPECT_EQ(canvas->Size(), Vector2(1280, 960));
  // The scale is 800 / 1280 = 0.625, and 960 units times 0.625 are the 600 pixels of the height.
  EXPECT_EQ(OnScreen(*FindRect(*scaled)), Rect(0, 0, 800, 600));
}

}  // namespace
}  // namespace engine
