#pragma once

#include "battle/skills/data/SkillRows.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle {

class VornActorBase;

// The states of OnUpdateComboSequence.
inline constexpr uint8_t ComboStepUsed = 0;
inline constexpr uint8_t ComboStepFinished = 1;

// What players are told of a use, except for its target, direction and seed. Call it once for each
// use, since a bonus on the cooldown may have to recover.
net::SkillCommandBroadcast DescribeUse(VornActorBase& caster, const SkillRows& rows,
                                       int32_t sequence, int32_t comboSequence);

}  // namespace battle
