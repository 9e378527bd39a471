/*
 * Checks the search for a rectangle in which a canvas batch hides everything behind it. The FindIn
 * overloads turn a style, a picture or a finished mesh into a canvas with one batch and pass it to
 * FindOpaqueArea. Results are compared with the known geometry of the panel, or with an empty
 * rectangle where something shines through.
 */
#include "engine/graphics/OpaqueArea.h"

#include <gtest/gtest.h>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Theme.h"

namespace engine {
namespace {

constexpr Rect Panel{-100, -50, 200, 100};

Rect FindIn(const GraphicMesh& mesh, const CanvasBatch& look = {}) {
  CanvasPicture canvas;
  // The canvas is larger than the panel, so its border does not cut the result.
  canvas.Size = {300, 200};
  canvas.Vertices = mesh.Vertices();
  canvas.Indices = mesh.Indices();
  CanvasBatch batch = look;
  batch.IndexCount = uint32_t(canvas.Indices.size());
  return FindOpaqueArea(canvas, batch);
}

Rect FindIn(const ShapeStyle& style, const Color& tint = Color::White) {
  GraphicMesh mesh;
  style.Draw(mesh, Panel, tint, 1);
  return FindIn(mesh);
}

Rect FindIn(const Shared<Texture>& picture) {
  GraphicMesh mesh;
  mesh.AddRect(Panel, {0, 0, 1, 1}, 0xffffffff);
  return FindIn(mesh, {.Picture = picture});
}

TEST(OpaqueAreaTest, IsTheInsideOfWhateverLetsNothingThrough) {
  Application application;
  Application::Scope scope(application);
  const ShapeStyle button{
      .Radius = 20, .EdgeWidth = 4, .Edge = Color::Red, .LipHeight = 6, .Lip = Color::Red};
  // Edges of 4 units and the lip of 6 leave a face of 192 by 86 units, from y = -40 to 46, which
  // puts its centre at 3.
  const Rect inside = FindIn(button);
  // The area must be inside the face, whose corners have a radius of 16 units, and as large as
  // possible.
  EXPECT_NEAR(inside.Center().y, 3, 0.1);
  // An inset of 4.7 units on both axes would just touch the rounded corners but give about 13,990
  // square units, less than the 14,035 required. The search has to weigh width against height.
  EXPECT_GT(inside.width * inside.height, 0.85f * 192 * 86);
  const Vector2 fromCorner = Vector2(96, 43) - inside.Size() / 2;
  EXPECT_GE((Vector2(16, 16) - fromCorner).Length(), 0);
  // The centre of the rounding is 16 units from both sides of the face. The corner of the area may
  // be at most 16 units from it.
  EXPECT_LE((Vector2(16, 16) - fromCorner).Length(), 16);

  EXPECT_EQ(FindIn(button, {1, 1, 1, 0.9f}), Rect());
  EXPECT_EQ(FindIn({.Bottom = {1, 1, 1, 0.5f}}), Rect());

  const Shared<Texture> picture = New<Texture>(2, 1);
  picture->Pixels().assign(8, 255);
  EXPECT_EQ(FindIn(picture), Panel);
  // Byte 7 is the alpha of the second pixel. One step below 255 already makes the picture unfit.
  picture->Pixels()[7] = 254;
  picture->Changed();
  EXPECT_EQ(FindIn(picture), Rect());
}

TEST(OpaqueAreaTest, LeavesOutWhatAGaugeLacks) {
  Application application;
  Application::Scope scope(application);
  const Ref<Image> gauge = Object::Create("Gauge")->AddComponent<Image>();
  RectOf(gauge->GetObject()).SetSize(Panel.Size());
  gauge->Mode = Image::Drawing::Filled;
  gauge->FillMethod = Image::Filling::Radial;
  gauge->SetFillAmount(0.95f);
  // The missing twentieth is 18 degrees wide, and the tested point is about 7 degrees left of the
  // top.
  const Rect area = FindIn(gauge->GetMesh(1));
  EXPECT_FALSE(area.Contains({-5, 40})) << "the missing part begins left of the top";
}

}  // namespace
}  // namespace engine
