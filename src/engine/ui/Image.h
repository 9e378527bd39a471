#pragma once

#include <string>

#include "engine/graphics/Texture.h"
#include "engine/reflect/Enum.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Shows a sprite. Without one, it shows a shape of the theme by its name, or else a plain
// rectangle.
class Image : public Graphic {
 public:
  MEMBER_ENUM(Drawing, uint8_t, Sliced, Simple, Tiled, Filled);
  MEMBER_ENUM(Filling, uint8_t, Horizontal, Vertical, Radial);

  Shared<engine::Sprite> Sprite;
  std::string Shape;  // for example "Button" or "Panel"
  // In Sliced mode, the border of the sprite keeps its size and only the inside is stretched.
  Drawing Mode = Drawing::Sliced;
  // In Filled mode, only a part is visible: from the left, from the bottom, or clockwise from the
  // top. FillsBackwards starts at the other side. Circular parts only work with sprites.
  Filling FillMethod = Filling::Horizontal;
  bool FillsBackwards = false;
  float FillAmount() const { return m_FillAmount; }
  void SetFillAmount(float amount) { m_FillAmount = Clamp01(amount); }
  bool KeepsAspect = false;
  // Touches pass through pixels with a lower opacity. With 0, the whole rectangle takes touches.
  float AlphaThreshold = 0;

  // In units. With 100 pixels per unit, one pixel of the sprite is one unit.
  Vector2 NaturalSize() const;
  void SetNaturalSize();

  float PreferredSize(int axis) override;
  bool IsHit(Vector2 point) const override;
  void AddLook(Look& look) const override;

  FIELDS(BASE(Graphic), Sprite, Shape, Mode, FillMethod, FillsBackwards, m_FillAmount, KeepsAspect,
         AlphaThreshold)

 protected:
  void Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) override;

 private:
  Rect ShownRect(const Rect& rect) const;
  // The visible part in texture coordinates, 0..1.
  Rect Part() const;
  // The visible part of the rectangle in Filled mode, 0..1, except for circular parts.
  Rect FilledPart() const;
  void DrawSliced(GraphicMesh& mesh, const Rect& rect) const;
  void DrawTiled(GraphicMesh& mesh, const Rect& rect) const;
  void DrawFilled(GraphicMesh& mesh, const Rect& rect) const;
  void DrawPie(GraphicMesh& mesh, const Rect& rect, const Rect& part) const;

  float m_FillAmount = 1;
};

}  // namespace engine
