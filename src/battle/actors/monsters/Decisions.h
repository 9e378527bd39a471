#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/actors/monsters/MonsterBehaviour.h"

// The conditions that make a monster change its state.
namespace battle {

// Whether the monster can still detect the target, which may be none.
bool CanDetect(VornActorMonster& monster, ActorRef target, data::TargetType targetType);

// True while the target is standing and visible. Otherwise the monster drops its target.
class ActiveStateDecision : public Decision {
 public:
  bool Decide(VornActorMonster& monster) override;
};

// True while the monster stays near its home. Otherwise it ignores its target for a while.
class AnchoredDecision : public Decision {
 public:
  float AnchoredRange = 10;
  FIELDS(AnchoredRange)

  bool Decide(VornActorMonster& monster) override;
};

// True if the monster is ready and its target is within attack range.
class AttackDecision : public Decision {
 public:
  bool Decide(VornActorMonster& monster) override;
};

// True if the monster has a target, which it then also gives to its summons.
class DetectingPlayerAttack : public Decision {
 public:
  bool Decide(VornActorMonster& monster) override;
};

// Keeps a target that is near, or takes the closest enemy in sight. It searches only at intervals,
// and is false in between.
class LookingForTargetDecision : public Decision {
 public:
  bool IncludeBehideObstacle = false;
  FIELDS(IncludeBehideObstacle)

  bool Decide(VornActorMonster& monster) override;
};

// True if the monster has a destination.
class MoveDecision : public Decision {
 public:
  float ErrorThreshold = 1e-4F;  // squared distance
  FIELDS(ErrorThreshold)

  bool Decide(VornActorMonster& monster) override;
};

class WaitingInputDecision : public Decision {
 public:
  bool Decide(VornActorMonster&) override { return false; }
};

}  // namespace battle
