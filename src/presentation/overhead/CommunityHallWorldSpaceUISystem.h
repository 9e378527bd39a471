#pragma once

#include "presentation/overhead/WorldSpaceUISystem.h"

namespace presentation {

// The name plates of the avatars in the hall. Add it to a scene with "Prefab/Overhead/HallOverlay".
class CommunityHallWorldSpaceUISystem : public WorldSpaceUISystem {
 public:
  FIELDS(BASE(WorldSpaceUISystem))

 protected:
  VornBaseStatusUI& SetCharacterUI(net::eActorType type, battle::VornActorBase& actor) override;
};

}  // namespace presentation
