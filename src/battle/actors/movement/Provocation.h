#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/skills/ActorLife.h"
#include "battle/skills/data/SkillRows.h"
#include "engine/core/Routine.h"

namespace battle {

// Makes a provoked actor walk up to the one who provoked it, and use its normal attack there.
class Provocation {
 public:
  explicit Provocation(VornActorBase& actor) : m_Actor(actor) {}

  void OnProvoke(ActorRef target, bool isProvoke);
  void Reset();

 private:
  engine::Routine DoProvoke(ActorLife target);
  void Attack(VornActorBase& target, const SkillRows& attack);
  void WalkTowards(Vector3 position);
  void StopProvokeAutoMove();
  void Steer(engine::Vector2 direction);
  void EndStatus();

  VornActorBase& m_Actor;
  engine::RoutineHandle m_ProvokeRoutine;
  bool m_IsProvoked = false;
  bool m_IsWalking = false;
};

}  // namespace battle
