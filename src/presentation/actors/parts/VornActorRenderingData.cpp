#include "presentation/actors/parts/VornActorRenderingData.h"

#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_RECORD(VornActorRenderingData);
REGISTER_CLASS(VornActorRenderingDataCollection,
               "Zarn.Vorn.Actor.VornActorRenderingDataCollection");

void VornActorRenderingData::SetMaterial(VornActorRenderingMode mode) const {
  const auto index = std::size_t(mode);
  if (!Renderer || index >= Materials.size() || !Materials[index]) return;
  Renderer->Materials.assign(1, Materials[index]);
}

}  // namespace presentation
