/*
 * Checks where layout groups and fitters put the elements below them. Each test builds objects
 * from markup on a screen and either runs one step of the game or rebuilds the layout directly.
 * The resulting corners are turned into a short text and compared. The cases include sizes that
 * depend on each other, where the order of the calculation matters.
 */
#include <gtest/gtest.h>

#include "Screen.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/LayoutGroup.h"

namespace engine {
namespace {

// Returns the positions of all elements below the panel as "left,top width x height", relative to
// its upper left corner.
std::string PlacesIn(const Object& parent) {
  // Corner 0 is the lower left, 1 the upper left and 2 the upper right. World coordinates grow
  // upwards, so the top is subtracted the other way round to count downwards.
  const auto outer = FindRect(parent)->WorldCorners();
  std::string text;
  // Inactive children are listed too. They keep their own rectangle and take no place in the row.
  for (const Object* child : parent.Children()) {
    const auto corners = FindRect(*child)->WorldCorners();
    char place[80];
    std::snprintf(place, sizeof(place), "%g,%g %gx%g; ", corners[1].x - outer[1].x,
                  outer[1].y - corners[1].y, corners[2].x - corners[0].x,
                  corners[2].y - corners[0].y);
    text += place;
  }
  return text;
}

TEST(LayoutTest, PlacesItsElements) {
  // Each case is laid out in a panel of 400 x 200.
  struct Case {
    // Free space is shared by flexible width: 400 - 80 - 2 * 20 = 280, of which one part is 93.33
    // and two parts are 186.67. If space is short, sizes shrink between minimum and preferred: the
    // column has 200 for minimums of 50 and preferred heights of 300, so each gets (200 - 50) /
    // (300 - 50) = 0.6 of its range, which gives 50 + 60 = 110 and 90.
    const char* Content;
    // In the last case the width must be known first: 400 units hold two columns of 150, so three
    // cells need two rows, the grid becomes 60 high, and the next element starts at 60.
    const char* Expected;
  } cases[] = {
      {"<RowLayout Spacing='10' Padding='5,6,7,8'/>"
       "<object size='50,40'/><object active='false'/><object size='70,40'/>",
       "5,6 50x40; 0,0 400x200; 65,6 70x40; "},
      {"<RowLayout ChildAlignment='Right'/><object size='50,40'/><object size='70,40'/>",
       "280,80 50x40; 330,80 70x40; "},
      {"<RowLayout ControlsWidth='true' ControlsHeight='true' Spacing='20'/>"
       "<object><LayoutElement PreferredWidth='80'/></object>"
       "<object><LayoutElement FlexibleWidth='1'/></object>"
       "<object><LayoutElement FlexibleWidth='2'/></object>",
       "0,0 80x200; 100,0 93.3333x200; 213.333,0 186.667x200; "},
      {"<ColumnLayout ControlsHeight='true'/>"
       "<object width='50'><LayoutElement MinHeight='50' PreferredHeight='150'/></object>"
       "<object width='50'><LayoutElement PreferredHeight='150'/></object>",
       "0,0 50x110; 0,110 50x90; "},
      {"<ColumnLayout/><object size='50,40'><LayoutElement IgnoresLayout='true'/></object>"
       "<object size='50,40'/>",
       "175,80 50x40; 0,0 50x40; "},
      {"<GridLayout CellSize='60,50' Spacing='10,5' Columns='2'/><object/><object/><object/>",
       "0,0 60x50; 70,0 60x50; 0,55 60x50; "},
      {"<GridLayout CellSize='150,50' ChildAlignment='Bottom'/><object/><object/><object/>",
       "50,100 150x50; 200,100 150x50; 50,150 150x50; "},
      {"<object><AspectRatioFitter Ratio='1'/></object>"
       "<object><AspectRatioFitter Ratio='1' Mode='EnvelopeParent'/></object>",
       "100,0 200x200; 0,-100 400x400; "},
      {"<object anchor='top-left'><ContentSizeFitter/><RowLayout Spacing='4'/>"
       "<object size='50,40'/><object size='50,60'/></object>",
       "0,0 104x60; "},
      // Sizes that depend on values which are computed later.
      {"<RowLayout/><object width='10'><AspectRatioFitter Mode='HeightControlsWidth' Ratio='0.5'/>"
       "</object><object size='50,40'/>",
       "0,0 50x100; 50,0 50x40; "},
      {"<ColumnLayout ControlsWidth='true'/><object><ContentSizeFitter FitsWidth='false'/>"
       "<GridLayout CellSize='150,30'/><object/><object/><object/></object><object height='40'/>",
       "0,0 400x60; 0,60 400x40; "},
  };
  for (const Case& test : cases) {
    // A new screen for each case, so that no object of the last one is left.
    Screen screen;
    Object& panel =
        screen.Show("<object size='400,200'>" + std::string(test.Content) + "</object>");
    screen.Game.Step(0.02);
    EXPECT_EQ(PlacesIn(panel), test.Expected) << test.Content;
  }
}

// Throws while its look is collected. The element still has a rectangle that the row must place.
struct BrokenGraphic : Graphic {
  void AddLook(Look&) const override { throw std::runtime_error("broken on purpose"); }
  void Draw(GraphicMesh&, const Rect&, float) override {}
};
REGISTER_CLASS(BrokenGraphic, "Test.BrokenGraphic");

TEST(LayoutTest, AnElementThatFailsDoesNotAffectTheOthers) {
  Screen screen;
  Object& row = screen.Show(
      "<object size='400,200'><RowLayout/><object size='50,40'><BrokenGraphic/></object>"
      "<object size='70,40'/></object>");
  // The exception must not leave this call, or the test would end here.
  screen.Game.Step(0.02);
  EXPECT_EQ(PlacesIn(row), "0,0 50x40; 50,0 70x40; ");
}

TEST(LayoutTest, ARectangleCanBeRebuiltAtOnce) {
  Screen screen;
  Object& toast = screen.Show(
      "<object anchor='top' width='300'><ColumnLayout ControlsWidth='true' ControlsHeight='true'/>"
      "<ContentSizeFitter FitsWidth='false'/><object name='Text'><Label/></object></object>");
  Label& label = *toast.Child(0)->GetComponent<Label>();
  label.Text = "One line";
  // No step of the game runs in this test, so the new height can only come from this call.
  RebuildLayout(*FindRect(toast));
  const float one = FindRect(toast)->Height();
  label.Text = "Many words that need more than a line of three hundred units";
  RebuildLayout(*FindRect(toast));
  // The width stays at 300 because the fitter leaves it alone. The label has to wrap at that width
  // before its height is known, and the height then passes through the column to the toast.
  EXPECT_GT(FindRect(toast)->Height(), one * 2);
}

}  // namespace
}  // namespace engine
