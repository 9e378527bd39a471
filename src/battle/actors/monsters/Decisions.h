#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/actors/monsters/MonsterBehaviour.h"

// The questions on which a monster changes its state.
namespace battle {

// Whether the monster can still make out the target, which may be none.
bool CanDetect(VornActorMonster& monster, ActorRef target, data::TargetType targetType);

// The target still stands and can be seen; else it is given up.
class ActiveStateDecision : public Decision {
 public:
  bool Decide(VornActorMonster& monster) override;
};

// The monster is not heading too far from home; else it lets its target go for a while.
class AnchoredDecision : public Decision {
 public:
  float AnchoredRange = 10;
  FIELDS(AnchoredRange)

  bool Decide(VornActorMonster& monster) override;
};

// The monster is ready, and its target within attack range.
class AttackDecision : public Decision {
 public:
  bool Decide(VornActorMonster& monster) override;
};

// The monster has a target, which its summons then get too.
class DetectingPlayerAttack : public Decision {
 public:
  bool Decide(VornActorMonster& monster) override;
};

// Keeps a target that is near, or takes the closest enemy in sight. False between two looks.
class LookingForTargetDecision : public Decision {
 public:
  bool IncludeBehideObstacle = false;
  FIELDS(IncludeBehideObstacle)

  bool Decide(VornActorMonster& monster) override;
};

// The monster has somewhere to go.
class MoveDecision : public Decision {
 public:
  float ErrorThreshold = 1e-4F;  // a squared distance
  FIELDS(ErrorThreshold)

  bool Decide(VornActorMonster& monster) override;
};

class WaitingInputDecision : public Decision {
 public:
  bool Decide(VornActorMonster&) override { return false; }
};

}  // namespace battle
