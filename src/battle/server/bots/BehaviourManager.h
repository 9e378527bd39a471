#pragma once

#include "battle/server/bots/Behaviours.h"
#include "framework/core/ZarnSingleton.h"

namespace battle::server {

// Makes a bot's next decision. It runs the behaviours of the bot's state in order, and takes the
// first one whose condition holds.
class BehaviourManager : public framework::ZarnSingleton<BehaviourManager> {
 public:
  void Init() override;
  void RunBehaviour(Bot& bot);
  // The centre and the diameter of the circle that the zone shrinks to.
  void SetConditionSafeZone(Vector3 pivot, float diameter) { m_Zone = {pivot, diameter * 0.5F}; }

 private:
  BotZone m_Zone;
  AttackingPlayer m_AttackingPlayer;
  AttackingBoss m_AttackingBoss;
  Survive m_Survive;
  KeepingZone m_KeepingZone{m_Zone};
  TargetingZone m_TargetingZone{m_Zone};
  MovingRandom m_MovingRandom;
};

}  // namespace battle::server
