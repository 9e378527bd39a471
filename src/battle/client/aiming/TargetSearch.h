#pragma once

#include "battle/actors/ObjectManager.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace battle::client {

// How candidates are ranked. Any and None stand for the player's settings.
struct TargetRanking {
  framework::AutoTargetPriority Priority = framework::AutoTargetPriority::Any;
  framework::TargetConditionPriority Condition = framework::TargetConditionPriority::None;
  bool IgnoreIncapacitated = false;
};

// The best target around a character, or none. Among equals the first that was found wins.
ActorRef GetTargetInRange(VornActorBase& character, float range, const TargetFilter& filter,
                          TargetRanking ranking);
// Whether a status keeps the character from choosing that actor at all.
bool IsUntargetable(VornActorBase& actor, VornActorBase& character);

}  // namespace battle::client
