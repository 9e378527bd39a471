#pragma once

#include <string>

#include "engine/graphics/Texture.h"
#include "engine/reflect/Enum.h"
#include "engine/ui/Graphic.h"

namespace engine {

// A sprite; without one, a shape of the theme by name, or else a plain rectangle.
class Image : public Graphic {
 public:
  MEMBER_ENUM(Drawing, uint8_t, Sliced, Simple, Tiled, Filled);
  MEMBER_ENUM(Filling, uint8_t, Horizontal, Vertical, Radial);

  Shared<engine::Sprite> Sprite;
  std::string Shape;  // "Button", "Panel"
  // Sliced keeps the sprite's border as it is and stretches what lies within.
  Drawing Mode = Drawing::Sliced;
  // Filled shows a part: from the left, from below, or clockwise from the top; backwards from the
  // other side. Shapes are never shown as a part of a circle.
  Filling FillMethod = Filling::Horizontal;
  bool FillsBackwards = false;
  float FillAmount() const { return m_FillAmount; }
  void SetFillAmount(float amount) { m_FillAmount = Clamp01(amount); }
  bool KeepsAspect = false;
  // Touches go through where the sprite is less opaque; 0: all of the rectangle takes them.
  float AlphaThreshold = 0;

  // In units: a pixel of the sprite is one unit at 100 pixels per unit.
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
  // The part of the texture, 0..1.
  Rect Part() const;
  // Of a filled one that is no part of a circle: what is seen of it, 0..1.
  Rect FilledPart() const;
  void DrawSliced(GraphicMesh& mesh, const Rect& rect) const;
  void DrawTiled(GraphicMesh& mesh, const Rect& rect) const;
  void DrawFilled(GraphicMesh& mesh, const Rect& rect) const;
  void DrawPie(GraphicMesh& mesh, const Rect& rect, const Rect& part) const;

  float m_FillAmount = 1;
};

}  // namespace engine
