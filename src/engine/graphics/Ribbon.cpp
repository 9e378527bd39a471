/*
 * Turns a line of points into quads that face the camera, each joining the edges of two
 * neighbouring points, so a single point draws nothing.
 */
#include "engine/graphics/Ribbon.h"

namespace engine {

void AddRibbon(DrawList& list, const std::vector<RibbonPoint>& points) {
  FlatVertex left, right;
  for (std::size_t i = 0; i < points.size(); ++i) {
    const RibbonPoint& point = points[i];
    // At either end, the point itself stands in for the missing neighbour.
    const Vector3& before = points[i > 0 ? i - 1 : i].Position;
    const Vector3& after = points[i + 1 < points.size() ? i + 1 : i].Position;
    const Vector3 toEye = list.View().Position - point.Position;
    const Vector3 side = Cross(after - before, toEye).Normalized() * (point.Width * 0.5f);
    // For three points this is 0, 0.5 and 1. The maximum avoids dividing by 0 for a single point.
    const float part = float(i) / float(std::max<std::size_t>(points.size() - 1, 1));
    const FlatVertex nextLeft{point.Position - side, {part, 1}, point.Color.Packed()};
    const FlatVertex nextRight{point.Position + side, {part, 0}, point.Color.Packed()};
    if (i > 0) list.AddQuad({left, nextLeft, nextRight, right});
    left = nextLeft;
    right = nextRight;
  }
}

}  // namespace engine
