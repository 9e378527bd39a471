#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/actors/combat/CombatEvents.h"

namespace battle {

class Experience;

// Completes deaths, credits them to the killer's party, and announces deaths and knock-downs.
class KillCredit {
 public:
  KillCredit(CombatEvents& events, Experience& experience)
      : m_Events(events), m_Experience(experience) {}

  void PerformDead(ActorRef victim, ActorRef killer, net::ZarnExtendedDeadByEnvironment cause);
  void PerformBeatdown(ActorRef victim, ActorRef killer, net::ZarnExtendedDeadByEnvironment cause);
  void DistributeKillAndExperience(ActorRef victim, ActorRef killer);

 private:
  CombatEvents& m_Events;
  Experience& m_Experience;
};

}  // namespace battle
