#pragma once

#include "battle/actors/VornActorBase.h"

namespace battle {

// The button of the normal attack. It is the only one that works while its owner is silenced.
inline constexpr int32_t NormalAttackButton = 1;

inline bool IsSilencedFor(const VornActorBase& actor, int32_t sequence) {
  return sequence != NormalAttackButton && actor.Dynamic().IsSilence;
}

}  // namespace battle
