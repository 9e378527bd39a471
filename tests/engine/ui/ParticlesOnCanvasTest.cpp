/*
 * Draws a particle system as a child of a canvas and reads pixels of the finished frame, to pin
 * down its place, size, facing and depth among the other elements. The tests open a window of 200
 * x 100 instead of running headless, because they need a drawn frame to read back. Step moves the
 * particles on and draws, so a change is visible to ReadFrame only after the next Step.
 */
#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

TEST(ParticlesOnCanvasTest, EffectsBelowACanvasLieInTheInterface) {
  Application application({.IsHeadless = false, .WindowWidth = 200, .WindowHeight = 100});
  Application::Scope scope(application);
  Object::Create("Camera")->AddComponent<Camera>()->GetObject().SetPosition({0, 0, -5});
  Ref<Object> canvas = Object::Create("Canvas");
  canvas->AddComponent<Canvas>();
  Ref<ParticleSystem> spark = Object::Create("Spark")->AddComponent<ParticleSystem>();
  spark->Burst = 1;
  spark->Speed = {};
  spark->Radius = 0;
  spark->Picture = New<Texture>(1, 1);
  spark->Picture->Pixels() = {255, 0, 0, 255};
  // The frame has four bytes a pixel and 200 pixels a row, so (100, 50) starts at byte (50 * 200 +
  // 100) * 4 = 40400.
  const auto isRed = [](std::size_t x, std::size_t y) {
    const Shared<Texture> frame = Graphics::Current().ReadFrame();
    const uint8_t* pixel = &frame->Pixels()[(y * 200 + x) * 4];
    return pixel[0] == 255 && pixel[1] == 0;
  };
  application.Step(0.02);
  EXPECT_TRUE(isRed(100, 50));

  spark->GetObject().SetParent(canvas, false);
  // Counted from the middle of the canvas, (100, 50), this is the pixel (150, 70). A square 20
  // units wide reaches 10 to each side, so 8 away is red and 12 away is not.
  RectOf(spark->GetObject()).SetAnchoredPosition({50, 20});
  application.Step(0.02);
  EXPECT_FALSE(isRed(100, 50));
  EXPECT_TRUE(isRed(150 - 8, 70 + 8)) << "20 units wide";
  EXPECT_FALSE(isRed(150 - 12, 70));
  EXPECT_FALSE(isRed(4, 4)) << "and nowhere else";
  // A flat particle that turned with its object would now be seen edge-on and vanish.
  spark->GetObject().SetLocalEulerAngles({90, 0, 0});
  application.Step(0.02);
  EXPECT_TRUE(isRed(150 - 8, 70 + 8)) << "they face the player wherever they fly";
  spark->GetObject().SetLocalEulerAngles({});

  // The same object may be used in the world afterwards, if it comes from a pool.
  spark->GetObject().SetParent(nullptr, false);
  spark->GetObject().SetPosition({});
  application.Step(0.02);
  application.Step(0.02);
  EXPECT_TRUE(isRed(100, 50));
  EXPECT_FALSE(isRed(150, 50)) << "as small as before";
}

TEST(ParticlesOnCanvasTest, TheyChangeBetweenElementsThatStayTheSame) {
  Application application({.IsHeadless = false, .WindowWidth = 200, .WindowHeight = 100});
  Application::Scope scope(application);
  Ref<Object> canvas = Object::Create("Canvas");
  canvas->AddComponent<Canvas>();
  const auto addImage = [&](const Color& color, float x, float width) {
    const Ref<Image> image = Object::Create("Image", canvas)->AddComponent<Image>();
    image->Color = color;
    image->GetRectTransform().SetSize({width, 100});
    image->GetRectTransform().SetAnchoredPosition({x, 0});
  };
  addImage(Color::Blue, 0, 200);
  Ref<ParticleSystem> spark = Object::Create("Spark", canvas)->AddComponent<ParticleSystem>();
  spark->Burst = 1;
  spark->Rate = spark->Radius = 0;
  spark->Speed = {};
  spark->Size = {1, 1};
  // The particle grows around x = 100. It covers the probe at 95 once it reaches 5 to the left,
  // and the probe at 70 once it reaches 30, which has to happen between the two checks.
  spark->Sizes = {0, 1};
  spark->Picture = New<Texture>(1, 1);
  spark->Picture->Pixels() = {255, 0, 0, 255};
  // This image comes after the spark and so lies in front of it. It spans x = 110 to 130, which
  // keeps the probe at 120 green however large the particle gets.
  addImage(Color::Green, 20, 20);
  const auto colors = [&] {
    std::string result;
    const Shared<Texture> frame = Graphics::Current().ReadFrame();
    for (const std::size_t x : {5, 70, 95, 120}) {
      const uint8_t* pixel = &frame->Pixels()[(50 * 200 + x) * 4];
      result += pixel[0] > 200 ? 'r' : pixel[1] > 200 ? 'g' : pixel[2] > 200 ? 'b' : '?';
    }
    return result;
  };
  for (int i = 0; i < 15; ++i) application.Step(0.02);
  EXPECT_EQ(colors(), "bbrg");
  for (int i = 0; i < 25; ++i) application.Step(0.02);
  EXPECT_EQ(colors(), "brrg");
  // Spans x = 0 to 10, so only the probe at 5 may change.
  addImage(Color::Green, -95, 10);
  application.Step(0.02);
  EXPECT_EQ(colors(), "grrg");
}

}  // namespace
}  // namespace engine
