#pragma once

#include "battle/actors/monsters/MonsterBehaviour.h"
#include "engine/math/Vector3.h"

// The actions that choose where a monster goes, and the one that takes it there.
namespace battle {

// WalkToTargetAction plans a path there when it runs next.
void SetPendingDestination(VornActorMonster& monster, const engine::Vector3& destination);

class IdleAction : public Action {
 public:
  void Act(VornActorMonster& monster) override;
};

// Gives up the rest of the path.
class HaltAction : public Action {
 public:
  void Act(VornActorMonster& monster) override;
};

// Now and then, a stroll around its home; a summon keeps to where its owner is going.
class FindRandomTargetWalk : public Action {
 public:
  int32_t RandomRange = 5;  // metres
  FIELDS(RandomRange)

  void Act(VornActorMonster& monster) override;
};

// Now and then, any place in the next safe zone.
class FindRandomRoamingPositionAction : public Action {
 public:
  void Act(VornActorMonster& monster) override;
};

// Keeps the destination within attack range of the target.
class UpdateTargetPositionAction : public Action {
 public:
  void Act(VornActorMonster& monster) override;
};

class WalkToTargetAction : public Action {
 public:
  float ErrorThreshold = 1e-4F;  // the squared distance at which a corner is reached
  FIELDS(ErrorThreshold)

  void Act(VornActorMonster& monster) override;

 private:
  void Plan(VornActorMonster& monster) const;
  void Walk(VornActorMonster& monster) const;
};

}  // namespace battle
