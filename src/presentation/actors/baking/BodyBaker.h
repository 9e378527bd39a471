#pragma once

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

 private:
  void Merge(battle::VornActorBase& actor);
  // Returns the body's own texture, or a new one if it has none of the right size.
  engine::Shared<engine::Texture> AtlasOf(const battle::VornActorBase& actor) const;

  ActorBakeInformation m_BakeInfo;
};

}  // namespace presentation
