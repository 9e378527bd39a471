/*
 * Builds the mapper from the component's renderer, text and textures before it calls Reload.
 */
#include "presentation/actors/uv/faceMapper.h"

#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(faceMapper, "Zarn.Vorn.Actor.faceMapper");

void faceMapper::OnStart() {
  m_CustomMapper.emplace(meshRenderer, TextAsset->Text, TextureList);
  Reload();
}

}  // namespace presentation
