/*
 * Approximates the circle by a closed stroke through 96 points around the centre of the rectangle.
 */
#include "engine/ui/Ring.h"

#include <array>

#include "engine/reflect/Describe.h"
#include "engine/ui/RectTransform.h"

namespace engine {

REGISTER_CLASS(Ring, "Engine.Ring");

void Ring::SetDiameter(float diameter) {
  GetRectTransform().SetSize({diameter, diameter});
}

void Ring::AddLook(Look& look) const {
  Graphic::AddLook(look);
  look.Add(Thickness);
}

void Ring::Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) {
  std::array<Vector2, 96> points;
  // The points run along the middle of the line. In 100 by 60 with thickness 10 the radius is 25,
  // so the outer edge is at 30.
  const float radius = (std::min(rect.width, rect.height) - Thickness) / 2;
  if (radius <= 0) return;
  for (std::size_t i = 0; i < points.size(); ++i) {
    const float angle = float(i) / float(points.size()) * 2 * Pi;
    points[i] = rect.Center() + Vector2(Sin(angle), Cos(angle)) * radius;
  }
  mesh.AddStroke(points, Thickness, ToBytes(Color), 1 / pixelsPerUnit, true);
}

}  // namespace engine
