#pragma once

#include <unordered_map>

#include "framework/cache/VornSettingLocalCache.h"
#include "presentation/actors/baking/ActorBakeInformation.h"

namespace battle {
class VornActorBase;
}

namespace presentation {

// Merges a dressed body into one skinned mesh with one texture, except for its weapons and its
// cart. It then needs only one draw call.
class BodyBaker {
 public:
  framework::QualityLevelType Quality = framework::QualityLevelType::Default;

  // Throws if the parts do not fit together. On a device that cannot copy textures, the parts stay
  // separate, and those that something else replaces or covers are hidden.
  void BakeTexture(battle::VornActorBase& actor);
  void DropAtlas(int32_t uid) { m_BakedTextureMapper.erase(uid); }

 private:
  void Merge(battle::VornActorBase& actor);
  const engine::Shared<engine::Texture>& AtlasOf(int32_t uid);

  ActorBakeInformation m_BakeInfo;
  std::unordered_map<int32_t, engine::Shared<engine::Texture>> m_BakedTextureMapper;
};

}  // namespace presentation
