#pragma once

#include <vector>

#include "engine/graphics/Renderer.h"

namespace engine {

// Draws a line through its points.
class LineRenderer : public Renderer {
 public:
  std::vector<Vector3> Points;  // no points: no line
  bool IsInWorld = true;        // otherwise the points are relative to the object
  bool IsClosed = false;        // joins the last point with the first
  float StartWidth = 0.1f;
  float EndWidth = 0.1f;
  Color StartColor = Color::White;
  Color EndColor = Color::White;

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;

  FIELDS(BASE(Renderer), Points, IsInWorld, IsClosed, StartWidth, EndWidth, StartColor, EndColor)
};

}  // namespace engine
