#pragma once

#include <cstdint>
#include <vector>

#include "battle/skills/Pluggable.h"
#include "engine/math/Vector3.h"

namespace battle {

class VornActorBase;

// The monsters that a skill summons.
struct SummonOrder {
  VornActorBase& Caster;
  int32_t MonsterId = 0;
  int32_t Count = 0;
  engine::Vector3 Position;
  engine::Vector3 Direction;
  float Rotation = 0;  // degrees
  bool IsRandom = false;
  bool IsUseOwnerStatistic = false;
  int32_t ForceUseSkillLevel = 0;
  int32_t PartyId = 0;
  float Duration = 0;  // seconds of life
};

// Adds summons to the match. The spawn manager of the battle server implements it, and so does that
// of an offline game. Whoever removes a summon must call RemoveSummonBySummonId on its summoner.
class SummonHost : public Pluggable<SummonHost> {
 public:
  // Returns the unique ids of the new monsters.
  virtual std::vector<int32_t> Summon(const SummonOrder&) { return {}; }
  virtual void Dismiss(int32_t /*uid*/) {}
};

}  // namespace battle
