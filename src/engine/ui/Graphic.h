#pragma once

#include "engine/reflect/Fields.h"
#include "engine/ui/GraphicMesh.h"
#include "engine/ui/UiTree.h"

namespace engine {

// Base of all visible elements. Members may be changed at any time, which shows in the next frame.
class Graphic : public UiComponent {
 public:
  engine::Color Color = engine::Color::White;
  bool TakesTouches = true;  // otherwise touches reach the elements behind

  // Set by the control that contains it. Its colours are multiplied with Tint, and then blended
  // with Veil according to the opacity of Veil.
  engine::Color Tint = engine::Color::White;
  engine::Color Veil = engine::Color::Clear;

  RectTransform& GetRectTransform() const;
  // The preferred size. Axis 0 is the width, and axis 1 the height at the present width.
  virtual float PreferredSize(int /*axis*/) { return 0; }
  float PreferredWidth() { return PreferredSize(0); }
  float PreferredHeight() { return PreferredSize(1); }

  // Whether a touch inside the rectangle hits the element. The point is relative to the pivot.
  virtual bool IsHit(Vector2 /*point*/) const { return true; }
  // The present triangles. They are created again only if the look has changed.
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
