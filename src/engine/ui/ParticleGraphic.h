#pragma once

#include <vector>

#include "engine/graphics/FlatVertex.h"
#include "engine/ui/Graphic.h"

namespace engine {

// Shows the particles of its object as an element of the interface, in front of what stands before
// it. Every particle system below a canvas gets one.
class ParticleGraphic : public Graphic {
 public:
  ParticleGraphic() { TakesTouches = false; }
  void AddLook(Look& look) const override;

 protected:
  void Draw(GraphicMesh& mesh, const Rect& rect, float pixelsPerUnit) override;

 private:
  std::vector<FlatVertex> m_Corners;
};

}  // namespace engine
