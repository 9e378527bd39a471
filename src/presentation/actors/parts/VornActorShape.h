#pragma once

#include <map>

#include "framework/actor/ZarnActorShape.h"
#include "presentation/actors/parts/VornActorRenderingData.h"

namespace presentation {

// The skinned parts of a body, with the materials that it wears at normal times and while hiding.
class VornActorShape : public framework::ZarnActorShape {
 public:
  using ZarnActorShape::ZarnActorShape;

  // Lets go of the materials.
  void Clear() override;
  void AddShape(uint32_t attachPath, engine::Ref<engine::Object> newObject,
                engine::Shared<engine::Material> newMaterial,
                engine::Shared<engine::Texture> newTexture, bool isBody) override;
  // Also where parts are copied, the path becomes free and its object is handed out.
  engine::Ref<engine::Object> RemoveShape(uint32_t attachPath) override;

  // Gives the merged mesh copies of a material, with the atlas as their texture.
  void AddBakedShapeRenderInformation(RendererRef renderer, const engine::Material& original,
                                      engine::Shared<engine::Texture> atlas);
  void SetMaterial(VornActorRenderingMode mode);
  // Tints the normal look, until the next bake.
  void SetMaterialColor(const engine::Color& color);

 protected:
  // The rules own an actor's collider, whatever it wears.
  void TakeCollider(const engine::Object&) override {}

 private:
  static constexpr uint32_t BakedSkinnedMeshKey = 900;  // No attach path has this number.

  std::map<uint32_t, std::vector<VornActorRenderingData>> m_EquipRenderingDataCollectionDict;
};

}  // namespace presentation
