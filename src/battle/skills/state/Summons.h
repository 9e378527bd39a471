#pragma once

#include <cstdint>
#include <vector>

#include "engine/reflect/OrderedMap.h"

namespace battle {

struct SummonData {
  int32_t SkillEffectId = 0;
  std::vector<int32_t> SummonUids;  // ids of monsters, the oldest first
};

// The monsters that an actor has summoned, by the skill effect that summoned them.
class Summons {
 public:
  void AddSummon(int32_t skillEffectId, int32_t uid);
  int32_t GetCurrentSummonCount(int32_t skillEffectId) const;
  // These remove summons from the match. Index -1 means all summons of the effect.
  void RemoveSummon(int32_t skillEffectId, int32_t index = -1);
  void RemoveAllSummon();
  // Only forgets a summon that has already left the match.
  void RemoveSummonBySummonId(int32_t uid);

  engine::OrderedMap<int32_t, SummonData> SummonDict;
};

}  // namespace battle
