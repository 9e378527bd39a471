/*
 * Draws the points as one stroke. A copy is converted to the rectangle's coordinates, so the
 * stored points stay as they were set.
 */
#include "engine/ui/Polyline.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(Polyline, "Engine.Polyline");

void Polyline::AddLook(Look& look) const {
  Graphic::AddLook(look);
  look.Add(Thickness).Add(IsRelative).Add(IsClosed).Add(Points.size());
  for (Vector2 point : Points) look.Add(point);
}

void Polyline::Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) {
  std::vector<Vector2> points = Points;
  for (Vector2& point : points) {
    // In a rectangle 200 wide, a relative 0.5 lies 100 from the left side.
    point = rect.Min() + (IsRelative ? Scale(point, rect.Size()) : point);
  }
  mesh.AddStroke(points, Thickness, ToBytes(Color), 1 / pixelsPerUnit, IsClosed);
}

}  // namespace engine
