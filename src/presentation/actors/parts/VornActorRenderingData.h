#pragma once

#include <vector>

#include "engine/graphics/Renderer.h"
#include "engine/reflect/Enum.h"

namespace presentation {

ENUM(VornActorRenderingMode, int32_t, Normal, Hiding);

// A renderer and its material for each rendering mode.
struct VornActorRenderingData {
  engine::Ref<engine::Renderer> Renderer;
  std::vector<engine::Shared<engine::Material>> Materials;
  FIELDS(Renderer, Materials)

  // Without a material for the mode, nothing changes. The overrides of the renderer are kept.
  void SetMaterial(VornActorRenderingMode mode) const;
};

// The materials of a piece of equipment, on the top object of its template.
class VornActorRenderingDataCollection : public engine::Component {
 public:
  std::vector<VornActorRenderingData> Values;
  FIELDS(Values)
};

}  // namespace presentation
