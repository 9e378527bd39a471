#pragma once

#include "engine/ui/Graphic.h"

namespace engine {

// Draws a circle that fills its rectangle.
class Ring : public Graphic {
 public:
  Ring() { TakesTouches = false; }

  float Thickness = 5;

  void SetDiameter(float diameter);

  void AddLook(Look& look) const override;

  FIELDS(BASE(Graphic), Thickness)

 protected:
  void Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) override;
};

}  // namespace engine
