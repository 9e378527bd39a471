#pragma once

#include <optional>

#include "engine/content/TextAsset.h"
#include "presentation/actors/uv/UVCustomMapper.h"

namespace presentation {

// Shows a mesh in one of the skins of a mapper file.
class faceMapper : public engine::Component {
 public:
  engine::Ref<engine::MeshRenderer> meshRenderer;
  engine::Shared<engine::TextAsset> TextAsset;
  std::vector<engine::Shared<engine::Texture>> TextureList;
  int32_t SkinNumber = 0;
  FIELDS(meshRenderer, TextAsset, TextureList, SkinNumber)

  // Call this after changing SkinNumber.
  void Reload() { m_CustomMapper.value().DrawUV(SkinNumber); }

  void OnStart() override;

 private:
  std::optional<UVCustomMapper> m_CustomMapper;
};

}  // namespace presentation
