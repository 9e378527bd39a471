#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

namespace engine {

// Draws a line through points, which are relative to the lower left corner of its rectangle.
class Polyline : public Graphic {
 public:
  Polyline() { TakesTouches = false; }

  std::vector<Vector2> Points;
  float Thickness = 5;
  bool IsRelative = false;  // the points are shares of the rectangle's size
  bool IsClosed = false;

  void AddLook(Look& look) const override;

  FIELDS(BASE(Graphic), Points, Thickness, IsRelative, IsClosed)

 protected:
  void Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) override;
};

}  // namespace engine
