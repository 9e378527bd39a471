/*
 * Draws canvases through a real frame and compares single pixels of the result. The helpers build
 * the vertex, index and batch lists of a canvas by hand, DrawCanvas hands it over, and Step
 * produces the frame, which is then read back directly or through a saved file. The tests cover
 * how canvases are combined, whether changes show up after long stillness, and what a headless
 * application does.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/CanvasPicture.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/PictureFile.h"
#include "engine/graphics/TextureOnDevice.h"

namespace engine {
namespace {

// The bytes in memory are red, green, blue and alpha, so on a little-endian machine red is the
// lowest byte of the number.
constexpr uint32_t Red = 0xff0000ff, Green = 0xff00ff00, Blue = 0xffff0000;

uint32_t PixelAt(const Texture& picture, int x, int y) {
  uint32_t pixel;
  std::memcpy(&pixel, &PixelsOf(picture)[std::size_t(y * picture.Width() + x) * 4], 4);
  return pixel;
}

// Appends four corners, starting at the lower left, and two triangles that share the diagonal. The
// indices are shifted by the vertices already present, and the batch covers just these six
// indices, so its other settings affect this rectangle alone.
void AddRect(CanvasPicture& canvas, const Rect& rect, uint32_t color, CanvasBatch batch = {}) {
  const uint32_t first = uint32_t(canvas.Vertices.size());
  const Vector2 min = rect.Min(), max = rect.Max();
  canvas.Vertices.insert(canvas.Vertices.end(), {{min, {0, 0}, color},
                                                 {{min.x, max.y}, {0, 1}, color},
                                                 {max, {1, 1}, color},
                                                 {{max.x, min.y}, {1, 0}, color}});
  batch.FirstIndex = uint32_t(canvas.Indices.size());
  batch.IndexCount = 6;
  for (uint32_t corner : {0, 1, 2, 0, 2, 3}) canvas.Indices.push_back(first + corner);
  canvas.Batches.push_back(batch);
}

TEST(FrameTest, CanvasesLieOverEachOtherClippedMaskedAndAdded) {
  Application application({.IsHeadless = false, .WindowWidth = 200, .WindowHeight = 100});
  Application::Scope scope(application);
  CanvasPicture front, back;
  front.Size = back.Size = {20, 10};
  front.SortingOrder = 1;

  // A canvas of 20 by 10 units fills 200 by 100 pixels with its origin in the middle, and row 0 is
  // the lowest. The unit position (-2.5, -2.5) is therefore pixel (75, 25).
  AddRect(back, {-10, -5, 20, 10}, Red);
  AddRect(front, {-10, -5, 10, 10}, Green, {.IsClipped = true, .Clip = {-10, -5, 5, 5}});
  AddRect(front, {5, 0, 5, 5}, Green, {.IsAdditive = true});
  // Both pixels are black and differ in alpha alone, so the mask must work by alpha. Without
  // smoothing, its edge stays sharp at x = 5.
  Shared<Texture> mask = New<Texture>(2, 1);
  mask->Pixels() = {0, 0, 0, 255, 0, 0, 0, 0};
  mask->IsSmooth = false;
  AddRect(front, {0, -5, 10, 5}, Blue, {.Mask = mask, .MaskArea = {0, -5, 10, 5}});
  // The front canvas is handed over first, so the order on the screen must come from SortingOrder
  // and not from the order of the calls.
  DrawCanvas(front);
  DrawCanvas(back);
  application.Step(0.02);

  const std::string file = application.PersistentFolder() + "/frame.png";
  ASSERT_TRUE(SaveFrame(file));
  std::stringstream bytes;
  bytes << std::ifstream(file, std::ios::binary).rdbuf();
  const Shared<Texture> frame = DecodePicture(bytes.str());
  ASSERT_EQ(frame->Width(), 200);
  EXPECT_EQ(PixelAt(*frame, 25, 25), Green);
  EXPECT_EQ(PixelAt(*frame, 75, 25), Red) << "clipped away";
  EXPECT_EQ(PixelAt(*frame, 175, 75), Red | Green);
  EXPECT_EQ(PixelAt(*frame, 125, 25), Blue);
  EXPECT_EQ(PixelAt(*frame, 175, 25), Red) << "masked away";

  // No canvas is handed over for this step, so nothing of the last frame may remain.
  application.Step(0.02);
  EXPECT_EQ(PixelAt(*Graphics::Current().ReadFrame(), 75, 25), 0xff000000u);
}

// Parts that do not change for some time are kept as a picture. That picture must not be used after
// a change.
TEST(FrameTest, ChangesAreSeenHoweverLongAllStoodStill) {
  Application application({.IsHeadless = false, .WindowWidth = 200, .WindowHeight = 100});
  Application::Scope scope(application);
  const Shared<Texture> picture = New<Texture>(1, 1), live = New<Texture>(20, 10);
  const auto paint = [&](uint32_t color) {
    std::memcpy(picture->Pixels().data(), &color, 4);
    picture->Changed();
  };
  paint(Red);
  CanvasPicture canvas;
  canvas.Size = {20, 10};
  AddRect(canvas, {-10, -5, 20, 10}, 0xffffffff, {.Picture = picture});
  AddRect(canvas, {-10, -5, 5, 5}, Green);
  AddRect(canvas, {5, 0, 5, 5}, 0xffffffff, {.Picture = live});
  const auto draw = [&](int frames) {
    // The canvas has to be handed over again for each frame. Sixty equal frames give the engine
    // time to keep the still parts as a picture.
    for (int i = 0; i < frames; ++i) {
      DrawCanvas(canvas);
      application.Step(0.02);
    }
    return Graphics::Current().ReadFrame();
  };
  const Ref<Camera> camera = Object::Create("Camera")->AddComponent<Camera>();
  camera->Target = live;
  camera->Background = CameraBackground::Color;
  camera->BackgroundColor = Color::Blue;
  EXPECT_EQ(PixelAt(*draw(60), 175, 75), Blue);

  // The canvas itself is unchanged here. Only the content of the texture that the camera fills
  // differs, and one frame must be enough to show it.
  camera->BackgroundColor = Color::Red;
  EXPECT_EQ(PixelAt(*draw(1), 175, 75), Red) << "what a camera draws";
  // Vertices 4 to 7 belong to the second rectangle, the green one at the lower left. They are
  // changed in place without any notice to the engine.
  canvas.Vertices[4].Color = canvas.Vertices[5].Color = Blue;
  canvas.Vertices[6].Color = canvas.Vertices[7].Color = Blue;
  EXPECT_EQ(PixelAt(*draw(1), 25, 25), Blue) << "an element";
  draw(60);
  paint(Green);
  EXPECT_EQ(PixelAt(*draw(1), 75, 75), Green) << "the pixels of a picture";
  draw(60);
  // The other batches keep their own FirstIndex, so the vertices and indices of the removed one
  // can stay in the lists.
  canvas.Batches.erase(canvas.Batches.begin());
  EXPECT_EQ(PixelAt(*draw(1), 75, 75), 0xff000000u) << "what lay behind the others";
}

TEST(FrameTest, HeadlessDrawsNothing) {
  Application application;
  Application::Scope scope(application);
  CanvasPicture canvas;
  DrawCanvas(canvas);
  application.Step(0.02);
  EXPECT_FALSE(SaveFrame(application.PersistentFolder() + "/frame.png"));
}

}  // namespace
}  // namespace engine
