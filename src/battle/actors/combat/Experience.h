#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/actors/combat/CombatEvents.h"

namespace battle {

// Experience within a match: how a party shares it, and the levels that it brings.
class Experience {
 public:
  explicit Experience(CombatEvents& events) : m_Events(events) {}

  // Characters that are dead or knocked down get nothing.
  void PerformApplyExperience(ActorRef target, float exp, data::RefAttribute versusType);
  // Adds the experience without any bonus, and raises the level as often as it suffices.
  void CheckLevelUp(VornActorBase& actor, int32_t exp);
  void PerformLevelUp(VornActorBase& character, uint8_t level);
  // The earner gets the first share. The other members get the next ones, in their order.
  void Share(VornActorBase& earner, std::span<const CharacterRef> members, int32_t exp,
             data::RefAttribute versusType);
  // The members of the earner's party who count when the shares are chosen.
  static std::vector<CharacterRef> Participants(const VornActorBase& earner);

 private:
  void TellLevel(VornActorBase& character);

  CombatEvents& m_Events;
};

}  // namespace battle
