#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/actors/combat/CombatEvents.h"

namespace battle {

// Starts skills that no player has asked for: auras, auto-casts, and the attacks of provoked
// actors.
class SkillStarter {
 public:
  SkillCommandCallback CallbackSkillCommand;

  explicit SkillStarter(CombatEvents& events) : m_Events(events) {}

  // The command names the skill. This function fills in caster, target and seed.
  void UseWithSharedSeed(VornActorBase& caster, ActorRef target, Vector3 direction,
                         net::SkillCommandBroadcast command);
  void PressButton(VornActorBase& caster, ActorRef target, net::EquipmentSubType subType,
                   int32_t sequence, Vector3 direction);

 private:
  CombatEvents& m_Events;
};

}  // namespace battle
