#pragma once

#include "engine/reflect/Fields.h"
#include "engine/ui/GraphicMesh.h"
#include "engine/ui/UiTree.h"

namespace engine {

// An element that is seen. Members may be written at any time: the next frame shows it.
class Graphic : public UiComponent {
 public:
  engine::Color Color = engine::Color::White;
  bool TakesTouches = true;  // else fingers reach what lies behind

  // Set by the control that it belongs to: multiplied with its colours, then mixed into them by
  // its own opacity.
  engine::Color Tint = engine::Color::White;
  engine::Color Veil = engine::Color::Clear;

  RectTransform& GetRectTransform() const;
  // What its content wants: axis 0 is the width, 1 the height at the present width.
  virtual float PreferredSize(int /*axis*/) { return 0; }
  float PreferredWidth() { return PreferredSize(0); }
  float PreferredHeight() { return PreferredSize(1); }

  // Whether a touch in its rectangle meets it, seen from the pivot.
  virtual bool IsHit(Vector2 /*point*/) const { return true; }
  // The present look; drawn anew only where it has changed.
  const GraphicMesh& GetMesh(float pixelsPerUnit);

  void Join(UiNode& node) override { node.Graphic = this; }
  void AddLook(Look& look) const override;

  FIELDS(Color, TakesTouches)

 protected:
  virtual void Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) = 0;

 private:
  GraphicMesh m_Mesh;
  uint64_t m_DrawnLook = 0;
};

}  // namespace engine
