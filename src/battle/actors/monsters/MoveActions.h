#pragma once

#include "battle/actors/monsters/MonsterBehaviour.h"
#include "engine/math/Vector3.h"

// The actions that choose a monster's destination, and the one that walks there.
namespace battle {

// WalkToTargetAction plans a path to the destination when it next runs.
void SetPendingDestination(VornActorMonster& monster, const engine::Vector3& destination);

class IdleAction : public Action {
 public:
  void Act(VornActorMonster& monster) override;
};

// Stops, and drops the rest of the path.
class HaltAction : public Action {
 public:
  void Act(VornActorMonster& monster) override;
};

// At intervals, walks to a random place around its home. A summon stays near its summoner's
// destination instead.
class FindRandomTargetWalk : public Action {
 public:
  int32_t RandomRange = 5;  // metres
  FIELDS(RandomRange)

  void Act(VornActorMonster& monster) override;
};

// At intervals, walks to a random place in the next safe zone.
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
