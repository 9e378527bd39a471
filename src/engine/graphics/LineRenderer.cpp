/*
 * Turns the points of a line into a ribbon of flat triangles, whose width and colour change evenly
 * from point to point, however far apart the points are.
 */
#include "engine/graphics/LineRenderer.h"

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/graphics/Ribbon.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::LineRenderer, "Engine.LineRenderer");

namespace engine {

Bounds LineRenderer::WorldBounds() const {
  if (Points.empty()) return {GetObject().Position(), {}};
  Bounds box(Points.front(), {});
  for (const Vector3& point : Points) box.Encapsulate(point);
  box.extents += Vector3::One * std::max(StartWidth, EndWidth);
  return IsInWorld ? box : BoundsInWorld(box, GetObject().LocalToWorld());
}

void LineRenderer::Draw(DrawList& list) const {
  struct Scratch : std::vector<RibbonPoint> {};
  std::vector<RibbonPoint>& ribbon = Local<Scratch>();
  ribbon.clear();
  // A closed line of 4 points gives 5: i = 4 wraps around to point 0 with part 4 / 4 = 1. The max
  // below avoids a division by zero for a single point.
  const std::size_t count = Points.size() + (IsClosed && !Points.empty());
  for (std::size_t i = 0; i < count; ++i) {
    const Vector3& point = Points[i % Points.size()];
    const float part = float(i) / float(std::max<std::size_t>(count - 1, 1));
    ribbon.push_back({IsInWorld ? point : GetObject().ToWorld(point),
                      Lerp(StartWidth, EndWidth, part), Lerp(StartColor, EndColor, part)});
  }
  AddRibbon(list, ribbon);
  list.EndQuads(*this, WorldBounds().center);
}

}  // namespace engine
