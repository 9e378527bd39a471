/*
 * Registers the rendering data for reflection and switches a renderer to the material of a mode.
 */
#include "presentation/actors/parts/VornActorRenderingData.h"

#include "engine/reflect/Describe.h"
#include "presentation/actors/parts/VornActorUtility.h"

namespace presentation {

REGISTER_RECORD(VornActorRenderingData);
REGISTER_CLASS(VornActorRenderingDataCollection,
               "Zarn.Vorn.Actor.VornActorRenderingDataCollection");

void VornActorRenderingData::SetMaterial(VornActorRenderingMode mode) const {
  const auto index = std::size_t(mode);
  // The mode is the index: Normal uses the first material, Hiding the second.
  if (index < Materials.size()) VornActorUtility::ChangeMaterial(Renderer, Materials[index]);
}

}  // namespace presentation
