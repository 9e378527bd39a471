/*
 * Draws a sprite as a single quad that follows its object's transformation. The bounding box and
 * the quad both start from LocalRect, so they agree in size, and both do nothing without a sprite.
 */
#include "engine/graphics/SpriteRenderer.h"

#include "engine/core/Object.h"
#include "engine/graphics/DrawList.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::SpriteRenderer, "Engine.SpriteRenderer");

namespace engine {

// Needs a sprite. 200 x 100 pixels at 100 per unit with a centred pivot give a 2 x 1 rectangle
// from (-1, -0.5).
Rect SpriteRenderer::LocalRect() const {
  const Vector2 size = Vector2(Sprite->Width(), Sprite->Height()) / Sprite->PixelsPerUnit;
  return {-Scale(size, Sprite->Pivot), size};
}

Bounds SpriteRenderer::WorldBounds() const {
  if (!Sprite) return {};
  const Rect rect = LocalRect();
  return BoundsInWorld({Vector3(rect.Center()), Vector3(rect.Size())}, GetObject().LocalToWorld());
}

void SpriteRenderer::Draw(DrawList& list) const {
  if (!Sprite) return;
  const Rect rect = LocalRect();
  const Rect part = Sprite->UvRect();
  const Matrix4& toWorld = GetObject().LocalToWorld();
  std::array<FlatVertex, 4> corners;
  for (int i = 0; i < 4; ++i) {
    // Goes round the edge: (0,0), (0,1), (1,1), (1,0).
    const Vector2 corner(float(i / 2), float(i == 1 || i == 2));
    corners[std::size_t(i)] = {
        toWorld.MultiplyPoint(Vector3(rect.Min() + Scale(corner, rect.Size()))),
        part.Min() + Scale(corner, part.Size()), Color.Packed()};
  }
  list.AddQuad(corners);
  list.EndQuads(*this, GetObject().Position(), Sprite->Picture.Get());
}

}  // namespace engine
