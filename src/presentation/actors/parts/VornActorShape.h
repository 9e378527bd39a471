#pragma once

#include <map>

#include "framework/actor/ZarnActorShape.h"
#include "presentation/actors/parts/VornActorRenderingData.h"

namespace presentation {

// The skinned parts of a body, with the materials for normal times and for hiding.
class VornActorShape : public framework::ZarnActorShape {
 public:
  using ZarnActorShape::ZarnActorShape;

  // Also releases the materials.
  void Clear() override;
  void AddShape(uint32_t attachPath, engine::Ref<engine::Object> newObject,
                engine::Shared<engine::Material> newMaterial,
                engine::Shared<engine::Texture> newTexture, bool isBody) override;
  // Frees the path and returns its object, even if the part was copied.
  engine::Ref<engine::Object> RemoveShape(uint32_t attachPath) override;

  // Sets copies of a material on the merged mesh, with the atlas as their texture.
  void AddBakedShapeRenderInformation(RendererRef renderer, const engine::Material& original,
                                      engine::Shared<engine::Texture> atlas);
  void SetMaterial(VornActorRenderingMode mode);
  // Tints the normal material until the next bake.
  void SetMaterialColor(const engine::Color& color);

 protected:
  // Does nothing, because the rules define an actor's collider and not its clothes.
  void TakeCollider(const engine::Object&) override {}

 private:
  static constexpr uint32_t BakedSkinnedMeshKey = 900;  // not used by any attach path

  std::map<uint32_t, std::vector<VornActorRenderingData>> m_EquipRenderingDataCollectionDict;
};

}  // namespace presentation
