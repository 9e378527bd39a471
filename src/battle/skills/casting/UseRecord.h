#pragma once

#include "battle/skills/data/SkillRows.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle {

class VornActorBase;

// The values of the state in OnUpdateComboSequence.
inline constexpr uint8_t ComboStepUsed = 0;
inline constexpr uint8_t ComboStepFinished = 1;

// Returns the message about the use of a skill, without its target, direction and seed. Call it
// only once for each use, because a bonus for the cooldown may be used up.
net::SkillCommandBroadcast DescribeUse(VornActorBase& caster, const SkillRows& rows,
                                       int32_t sequence, int32_t comboSequence);

}  // namespace battle
