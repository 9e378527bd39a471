#pragma once

#include "engine/graphics/Renderer.h"

namespace engine {

// Shows a sprite in the plane of its object, at the size that results from its pixels.
class SpriteRenderer : public Renderer {
 public:
  Shared<engine::Sprite> Sprite;
  engine::Color Color = engine::Color::White;
  bool FlipX = false;
  bool FlipY = false;

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;

  FIELDS(BASE(Renderer), Sprite, Color, FlipX, FlipY)

 private:
  Rect LocalRect() const;
};

}  // namespace engine
