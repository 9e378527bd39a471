/*
 * Renders whole templates and compares chosen pixels with expected colours. A Drawing loads a
 * template onto a scaled canvas, lets the test change it, steps the application and keeps the
 * frame. ExpectSpots then looks up single points, while DarkPixels counts dark ones where the
 * exact shape of the text does not matter. All coordinates assume a frame of 1280 x 720.
 */
#include <gtest/gtest.h>

#include <cstdlib>

#include "Screen.h"
#include "engine/content/Assets.h"
#include "engine/graphics/Graphics.h"
#include "engine/ui/CanvasScaler.h"
#include "engine/ui/SoftMask.h"

namespace engine {
namespace {

// Draws a template as a player sees it. If UI_PICTURES names a folder, the pictures are saved
// there.
struct Drawing {
  // The order of these members matters: the scope needs a finished application, and on destruction
  // the picture goes first, then the scope, then the application.
  Application Game{{.IsHeadless = false, .ContentFolders = {"tests/engine/ui/content", "content"}}};
  Application::Scope Scope{Game};
  Shared<Texture> Picture;

  // The preparation runs after the template is copied and before the frame is taken, so it may
  // change elements, feed input or step the application itself.
  explicit Drawing(const std::string& name,
                   const std::function<void(Object& shown)>& prepare = nullptr) {
    const Ref<Object> canvas = Object::Create("Canvas");
    canvas->AddComponent<CanvasScaler>();
    canvas->AddComponent<Canvas>();
    const Ref<Object> shown = Object::Copy(Assets::Current().LoadTemplate(name), canvas);
    if (prepare) prepare(*shown);
    Game.Step(0.02);
    Game.Step(0.02);
    Picture = Graphics::Current().ReadFrame();
    if (const char* folder = std::getenv("UI_PICTURES")) SaveFrame(folder + ("/" + name + ".png"));
  }

  // The origin is the upper left corner, as in image viewers.
  Color At(int x, int y) const {
    // Rows are stored from the bottom up, hence the flip: y = 0 reads row 719 and y = 719 reads
    // row 0.
    const uint8_t* pixel = &Picture->Pixels()[std::size_t(((719 - y) * 1280 + x) * 4)];
    return Color::FromBytes(pixel[0], pixel[1], pixel[2]);
  }
  // Returns how many pixels of an area are about as dark as text.
  int DarkPixels(int left, int top, int width, int height) const {
    // Only green is compared, and 0.4 corresponds to a byte value of 102. The comparison adds 1 or
    // 0 for each pixel.
    int count = 0;
    for (int y = top; y < top + height; ++y) {
      for (int x = left; x < left + width; ++x) count += At(x, y).g < 0.4f;
    }
    return count;
  }
};

struct Spot {
  int X, Y;
  const char* Color;
  const char* What;
};

// Each channel may be off by 0.06, which is about 15 of 255 steps. The wanted colour must be valid
// HTML notation, because the result of parsing is used unchecked.
bool IsNear(const Color& color, const char* wanted) {
  const Color other = *Color::TryParseHtml(wanted);
  const auto differs = [](float a, float b) { return std::abs(a - b) > 0.06f; };
  return !differs(color.r, other.r) && !differs(color.g, other.g) && !differs(color.b, other.b);
}

void ExpectSpots(const Drawing& drawing, const std::vector<Spot>& spots) {
  for (const Spot& spot : spots) {
    const Color color = drawing.At(spot.X, spot.Y);
    EXPECT_TRUE(IsNear(color, spot.Color))
        << spot.What << " is " << color.r * 255 << " " << color.g * 255 << " " << color.b * 255;
  }
}

TEST(PictureTest, EveryWidgetIsSeenInTwoLanguages) {
  const Drawing drawing("Widgets");
  const std::vector<Spot> spots = {
      {10, 10, "#8fc7ff", "sky around the window"},
      {640, 660, "#f2f6ff", "window"},
      {90, 115, "#4cd287", "ticked box"},
      {102, 175, "#ffffff", "empty box"},
      {150, 252, "#5c83fb", "filled slider"},
      {500, 252, "#d9e3f8", "rest of the slider"},
      {815, 171, "#ff9d2e", "ring"},
      {850, 171, "#ffffff", "inside of the ring"},
      {985, 150, "#b7c4fc", "slice of a pie"},
      {950, 190, "#ffffff", "rest of the pie"},
      {700, 562, "#eaf0fc", "below the list's opening"},
      {1000, 600, "#5b86fe", "button"},
      {1090, 652, "#304bc4", "its rim"},
  };
  ExpectSpots(drawing, spots);
  // The area has 220 x 40 = 8800 pixels. The limit is low enough to leave room for differences in
  // how letters are drawn, but a missing caption fails.
  EXPECT_GT(drawing.DarkPixels(134, 110, 220, 40), 500) << "Thai caption";
  EXPECT_GT(drawing.DarkPixels(134, 172, 140, 40), 300) << "English caption";
  EXPECT_EQ(drawing.DarkPixels(620, 110, 30, 500), 0) << "nothing between the columns";
}

TEST(PictureTest, APressedButtonShrinksButTheBackgroundOfAWindowDoesNot) {
  const Drawing drawing("Window", [](Object&) {
    Application::Current().Step(0.02);
    // One finger presses the button in the middle and a second one the background. The longer step
    // afterwards gives the button time to shrink: its edge must have passed x = 443 but not 453,
    // while the background still reaches x = 2.
    Input::Current().FeedTouch(0, TouchPhase::Began, {640, 360});
    Input::Current().FeedTouch(1, TouchPhase::Began, {100, 100});
    Application::Current().Step(0.1);
  });
  ExpectSpots(drawing, {{2, 360, "#ff0000", "edge of the display"},
                        {443, 360, "#ff0000", "former edge of the button"},
                        {453, 360, "#0000ff", "button"}});
}

TEST(PictureTest, MasksGroupsAndControlsChangeWhatLiesBelow) {
  const Drawing drawing("Effects", [](Object& shown) {
    const Shared<Sprite> half = New<Sprite>();
    half->Picture = New<Texture>(2, 1);
    // Both pixels are white and differ only in alpha, 255 and 0. Without smoothing the border
    // between the halves stays sharp, so x = 60 is fully visible and x = 105 fully hidden.
    half->Picture->Pixels() = {255, 255, 255, 255, 255, 255, 255, 0};
    half->Picture->IsSmooth = false;
    shown.Find("Soft")->GetComponent<SoftMask>()->Sprite = half;
  });
  // Half faded green over black gives 128 of 255, which is #008000.
  const std::vector<Spot> spots = {
      {60, 60, "#ff0000", "seen through the soft mask"},
      {105, 60, "#000000", "hidden by it"},
      {260, 60, "#008000", "half faded"},
      {460, 60, "#0000ff", "cut"},
      {515, 60, "#000000", "cut off"},
      {660, 60, "#ffffff", "raised over its cover"},
      {860, 60, "#000000", "on the hidden layer"},
      {70, 270, "#ffff00", "particle over the picture"},
  };
  ExpectSpots(drawing, spots);
}

}  // namespace
}  // namespace engine
