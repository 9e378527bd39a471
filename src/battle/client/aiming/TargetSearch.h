#pragma once

#include "battle/actors/ObjectManager.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace battle::client {

// How targets are ranked. Any and None mean that the player's settings decide.
struct TargetRanking {
  framework::AutoTargetPriority Priority = framework::AutoTargetPriority::Any;
  framework::TargetConditionPriority Condition = framework::TargetConditionPriority::None;
  bool IgnoreIncapacitated = false;
};

// The best target around a character, or none. If several are equally good, the first one found
// wins.
ActorRef GetTargetInRange(VornActorBase& character, float range, const TargetFilter& filter,
                          TargetRanking ranking);
// Whether a status prevents the character from targeting this actor.
bool IsUntargetable(VornActorBase& actor, VornActorBase& character);

}  // namespace battle::client
