/*
 * Builds the triangles of an image from a sprite, a theme shape or a plain colour. Draw picks the
 * way by Mode. ShownRect gives the place on the screen and Part the matching piece of the texture,
 * and the drawing methods cut both by the same fractions so that the picture is not distorted by
 * tiling or filling. AddLook gathers the values that this geometry depends on, so a new setting
 * that affects Draw belongs there too.
 */
#include "engine/ui/Image.h"

#include <cmath>

#include "engine/graphics/TextureOnDevice.h"
#include "engine/reflect/Describe.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/SoftMask.h"
#include "engine/ui/Theme.h"
#include "engine/ui/WidgetParts.h"

namespace engine {

REGISTER_CLASS(Image, "Engine.Image");
REGISTER_CLASS(SoftMask, "Engine.SoftMask");

namespace {

constexpr float UnitsPerPixel = 100;  // divided by the sprite's pixels per unit
constexpr int MaxTiles = 64;          // in one direction

// Takes a part given in fractions of the rectangle: {0.5, 0, 0.5, 1} of {10, 20, 200, 100} is
// {110, 20, 100, 100}.
Rect Inside(const Rect& rect, const Rect& part) {
  return {rect.x + rect.width * part.x, rect.y + rect.height * part.y, rect.width * part.width,
          rect.height * part.height};
}

}  // namespace

// A mask without a sprite of its own borrows the one of the Image on the same object. The result
// is null if there is neither.
Shared<Sprite> SoftMask::GetSprite() const {
  if (Sprite) return Sprite;
  const Ref<Image> image = GetObject().GetComponent<Image>();
  return image ? image->Sprite : nullptr;
}

Vector2 Image::NaturalSize() const {
  if (!Sprite) return {};
  // A sprite 64 pixels wide with 50 pixels per unit is 128 units wide. The lower bound avoids a
  // division by zero.
  const float scale = UnitsPerPixel / std::max(Sprite->PixelsPerUnit, 0.01f);
  return Vector2(Sprite->Width(), Sprite->Height()) * scale;
}

void Image::SetNaturalSize() {
  if (Sprite) GetRectTransform().SetSize(NaturalSize());
}

float Image::PreferredSize(int axis) {
  const Vector2 size = NaturalSize();
  return axis == 0 ? size.x : size.y;
}

// Converts the point to a fraction of the shown rectangle, then to a pixel of the sprite's region
// in the texture. Points outside the texture, or pixels whose data is not there, count as missed.
bool Image::IsHit(Vector2 point) const {
  if (AlphaThreshold <= 0 || !Sprite || !Sprite->Picture) return true;
  const Texture& picture = *Sprite->Picture;
  const Rect rect = ShownRect(GetRectTransform().GetRect());
  const Vector2 place{(point.x - rect.x) / rect.width, (point.y - rect.y) / rect.height};
  const Rect part = Part();
  const int x = int((part.x + place.x * part.width) * float(picture.Width()));
  const int y = int((part.y + place.y * part.height) * float(picture.Height()));
  if (x < 0 || y < 0 || x >= picture.Width() || y >= picture.Height()) return false;
  // There are four bytes per pixel, with the opacity last. A threshold of 0.5 is compared as
  // 127.5, so an opacity of 128 is hit.
  const std::size_t pixel = std::size_t(y * picture.Width() + x) * 4 + 3;
  const std::vector<uint8_t>& pixels = PixelsOf(picture);
  return pixel < pixels.size() && float(pixels[pixel]) >= AlphaThreshold * 255;
}

void Image::AddLook(Look& look) const {
  Graphic::AddLook(look);
  look.Add(Sprite).Add(Shape).Add(Mode).Add(KeepsAspect);
  if (Sprite) look.Add(Sprite->Picture).Add(Sprite->Region);
  if (Mode != Drawing::Filled) return;
  look.Add(FillMethod).Add(FillsBackwards);
  // A circular part is drawn from the exact amount, a straight one from the result of FilledPart.
  // Each adds the value it is drawn with.
  if (FillMethod == Filling::Radial) {
    look.Add(m_FillAmount);
  } else {
    look.Add(FilledPart());
  }
}

void Image::Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) {
  if (!Sprite && !Shape.empty()) {
    // Shapes of the theme can be cut straight but not in a circle, so with Radial the whole shape
    // is shown.
    const bool isPart = Mode == Drawing::Filled && FillMethod != Filling::Radial;
    const Rect shown = isPart ? Inside(rect, FilledPart()) : rect;
    Theme::Current().Shape(Shape).Draw(mesh, shown, Color, pixelsPerUnit);
    return;
  }
  // Must come before anything is added, because the mesh assigns a picture to what follows the
  // call.
  mesh.Use(Sprite ? Sprite->Picture : nullptr);
  const Rect shown = ShownRect(rect);
  if (Mode == Drawing::Filled) {
    DrawFilled(mesh, shown);
  } else if (Mode == Drawing::Tiled && Sprite) {
    DrawTiled(mesh, shown);
  } else if (Mode == Drawing::Sliced && Sprite && !(Sprite->Border == Vector4())) {
    DrawSliced(mesh, shown);
  } else {
    mesh.AddRect(shown, Part(), ToBytes(Color));
  }
}

// Fits the sprite into the rectangle and centres it: a size of 200 x 100 in 300 x 300 is scaled by
// min(1.5, 3) to 300 x 150. Without a sprite the natural size is zero and the rectangle is used as
// it is.
Rect Image::ShownRect(const Rect& rect) const {
  const Vector2 size = NaturalSize();
  if (!KeepsAspect || size.x <= 0 || size.y <= 0) return rect;
  const float scale = std::min(rect.width / size.x, rect.height / size.y);
  return {rect.Center() - size * (scale / 2), size * scale};
}

Rect Image::Part() const {
  // The size is zero, so all corners take the same point of the texture and the colour stays even.
  if (!Sprite || !Sprite->Picture) return {GlyphAtlas::White, {}};
  const Rect& region = Sprite->Region;
  // A region without a width stands for the whole texture.
  if (region.width <= 0) return {0, 0, 1, 1};
  const float width = float(Sprite->Picture->Width()), height = float(Sprite->Picture->Height());
  // A region {64, 0, 32, 32} in a texture of 128 x 64 becomes {0.5, 0, 0.25, 0.5}.
  return {region.x / width, region.y / height, region.width / width, region.height / height};
}

// Splits the image into 3 x 3 fields with a grid of 4 x 4 shared vertices. The corners keep their
// size, the edges stretch in one direction and the middle in both.
void Image::DrawSliced(GraphicMesh& mesh, const Rect& rect) const {
  const Vector4 border = Sprite->Border;  // left, bottom, right, top
  const float scale = UnitsPerPixel / std::max(Sprite->PixelsPerUnit, 0.01f);
  // If the rectangle is smaller than both borders together, they are scaled down.
  const float shrinkX = std::min(1.0f, rect.width / std::max((border.x + border.z) * scale, 0.01f));
  const float shrinkY =
      std::min(1.0f, rect.height / std::max((border.y + border.w) * scale, 0.01f));
  const Rect part = Part();
  // Texture coordinates per pixel of the sprite. The borders in the texture are not shrunk, so in
  // a small rectangle the full border is squeezed. Borders of 20 and 20 at scale 1 in a width of
  // 30 shrink by 0.75 to 15 each, and the middle column has no width.
  const float u = part.width / std::max(Sprite->Width(), 1.0f);
  const float v = part.height / std::max(Sprite->Height(), 1.0f);
  const Vector2 max = rect.Max(), partMax = part.Max();
  const float x[] = {rect.x, rect.x + border.x * scale * shrinkX,
                     max.x - border.z * scale * shrinkX, max.x};
  const float y[] = {rect.y, rect.y + border.y * scale * shrinkY,
                     max.y - border.w * scale * shrinkY, max.y};
  const float us[] = {part.x, part.x + border.x * u, partMax.x - border.z * u, partMax.x};
  const float vs[] = {part.y, part.y + border.y * v, partMax.y - border.w * v, partMax.y};
  const uint32_t color = ToBytes(Color);
  const uint32_t first = uint32_t(mesh.Vertices().size());
  for (int row = 0; row < 4; ++row) {
    for (int column = 0; column < 4; ++column) {
      mesh.AddVertex({x[column], y[row]}, color, {us[column], vs[row]});
    }
  }
  for (uint32_t row = 0; row < 3; ++row) {
    for (uint32_t column = 0; column < 3; ++column) {
      if (Sprite->IsHollow && row == 1 && column == 1) continue;
      // The lower left vertex of the field. One more is its right neighbour, four more the vertex
      // above.
      const uint32_t corner = first + row * 4 + column;
      mesh.AddTriangle(corner, corner + 4, corner + 5);
      mesh.AddTriangle(corner, corner + 5, corner + 1);
    }
  }
}

// Repeats the sprite from the lower left corner. Beyond MaxTiles in a direction the rest stays
// empty, which bounds the number of vertices for tiny sprites. A width of 250 with tiles of 100
// takes 3 columns, the last of them cut to 0.5 in both place and texture.
void Image::DrawTiled(GraphicMesh& mesh, const Rect& rect) const {
  const Vector2 tile = NaturalSize();
  if (tile.x <= 0 || tile.y <= 0) return;
  const int columns = std::min(int(std::ceil(rect.width / tile.x)), MaxTiles);
  const int rows = std::min(int(std::ceil(rect.height / tile.y)), MaxTiles);
  const Rect part = Part();
  for (int row = 0; row < rows; ++row) {
    for (int column = 0; column < columns; ++column) {
      const Vector2 corner = rect.Min() + Scale(tile, {float(column), float(row)});
      // The last tiles may be cut off.
      const Rect shown{0, 0, std::min(1.0f, (rect.Max().x - corner.x) / tile.x),
                       std::min(1.0f, (rect.Max().y - corner.y) / tile.y)};
      mesh.AddRect({corner, Scale(tile, shown.Size())}, Inside(part, shown), ToBytes(Color));
    }
  }
}

// In fractions of the rectangle: a horizontal amount of 0.3 gives {0, 0, 0.3, 1}, or {0.7, 0, 0.3,
// 1} backwards, if InWholePixels leaves the amount as it is.
Rect Image::FilledPart() const {
  const bool isHorizontal = FillMethod == Filling::Horizontal;
  const float amount = InWholePixels(GetRectTransform(), m_FillAmount, isHorizontal ? 0 : 1);
  const float start = FillsBackwards ? 1 - amount : 0;
  return isHorizontal ? Rect(start, 0, amount, 1) : Rect(0, start, 1, amount);
}

void Image::DrawFilled(GraphicMesh& mesh, const Rect& rect) const {
  if (m_FillAmount <= 0) return;
  const Rect part = Part();
  if (FillMethod == Filling::Radial) {
    DrawPie(mesh, rect, part);
    return;
  }
  // The same part is taken from the place and the texture, so filling uncovers the picture instead
  // of squeezing it.
  mesh.AddRect(Inside(rect, FilledPart()), Inside(part, FilledPart()), ToBytes(Color));
}

// Draws a fan of triangles around the centre, which runs along the edge of the rectangle and has a
// vertex at each corner it passes. With an amount of 0.5, the points are (0, 1), (1, 1), (1, -1)
// and (0, -1), which makes three triangles.
void Image::DrawPie(GraphicMesh& mesh, const Rect& rect, const Rect& part) const {
  const uint32_t color = ToBytes(Color);
  // Adds a point on the edge of a square from -1 to 1. The angle is measured from the top.
  const auto add = [&](Vector2 point) {
    const Rect place{(point.x + 1) / 2, (point.y + 1) / 2, 0, 0};
    return mesh.AddVertex(Inside(rect, place).Min(), color, Inside(part, place).Min());
  };
  const auto edge = [&](float turn) {
    const float angle = turn * 2 * Pi;
    const Vector2 way{Sin(angle), Cos(angle)};
    // Dividing by the larger component moves the point from the circle to the square: a turn of
    // 0.125 gives the corner (1, 1).
    return way / std::max(std::fabs(way.x), std::fabs(way.y));
  };
  // Only x is mirrored, so the fan still starts at the top but runs anticlockwise.
  const float side = FillsBackwards ? -1.0f : 1.0f;
  const uint32_t center = add({});
  uint32_t last = add(edge(0));
  // Corners lie at 0.125, 0.375, 0.625 and 0.875 of a turn. SetFillAmount limits the amount to 1,
  // so the loop ends at 1.125 at the latest.
  for (float corner = 0.125f;; corner += 0.25f) {
    const bool isEnd = corner >= m_FillAmount;
    const Vector2 point = edge(isEnd ? m_FillAmount : corner);
    const uint32_t next = add({point.x * side, point.y});
    mesh.AddTriangle(center, last, next);
    last = next;
    if (isEnd) break;
  }
}

}  // namespace engine
