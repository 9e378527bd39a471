#pragma once

#include "battle/actors/BattleTypes.h"

namespace battle {

// A push or drag, in the form in which other clients repeat it.
struct Push {
  ActorRef TargetActor;
  Vector3 TargetPosition;
  Vector3 Direction;
  float Speed = 0;  // a warp has neither speed nor duration
  float Duration = 0;
  float LimitRadius = 0;
  bool IsDrag = false;
  bool IsHideActor = false;
  bool IsIgnoreLowObstacle = false;
};

}  // namespace battle
