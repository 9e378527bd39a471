#pragma once

#include <cstdint>
#include <vector>

#include "engine/reflect/OrderedMap.h"

namespace battle {

struct SummonData {
  int32_t SkillEffectId = 0;
  std::vector<int32_t> SummonUids;  // Monster ids, the oldest first.
};

// The monsters that an actor has called, by the skill effect that called them.
class Summons {
 public:
  void AddSummon(int32_t skillEffectId, int32_t uid);
  int32_t GetCurrentSummonCount(int32_t skillEffectId) const;
  // These take summons out of the match. Index -1 means all of the effect.
  void RemoveSummon(int32_t skillEffectId, int32_t index = -1);
  void RemoveAllSummon();
  // Only forgets a summon that has left the match.
  void RemoveSummonBySummonId(int32_t uid);

  engine::OrderedMap<int32_t, SummonData> SummonDict;
};

}  // namespace battle
