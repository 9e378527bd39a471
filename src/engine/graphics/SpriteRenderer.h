#pragma once

#include "engine/graphics/Renderer.h"

namespace engine {

// Shows a sprite in the plane of its object, at the size that results from its pixels.
class SpriteRenderer : public Renderer {
 public:
  Shared<engine::Sprite> Sprite;
  engine::Color Color = engine::Color::White;

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;

  FIELDS(BASE(Renderer), Sprite, Color)

 private:
  Rect LocalRect() const;
};

}  // namespace engine
