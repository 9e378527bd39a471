#pragma once

#include "battle/actors/BattleTypes.h"
#include "engine/core/Routine.h"
#include "engine/math/Quaternion.h"

namespace battle {

// Moves a character that walks by itself, once for each physics step: either in a steady direction,
// or towards the positions that the server broadcasts, whichever came last. VornActorCharacter
// explains the operations.
class Walking {
 public:
  explicit Walking(VornActorCharacter& character) : m_Character(character) {}

  void SmoothMove(Vector3 direction, Vector3 error);
  void SetErrorPosition(Vector3 error) { m_ErrorPosition = error; }
  void SmoothMoveTo(Vector3 position, Vector3 look);
  void StopMoveRoutine();
  void Reset();

 private:
  engine::Routine DoMove();
  engine::Routine DoMoveTo();
  void BeginTurn();
  // The part that all kinds of steps share.
  void BeginStep(Vector3 look);
  void EndStep();
  Vector3 Direction() const;
  bool HasDirection() const;
  // The first step of a walk comes at once, unless the last one was a moment ago. Otherwise a
  // character that begins to walk again and again would be faster than the others.
  bool HasJustStepped() const;
  Vector3 WayToTarget() const;
  float StepLength() const;

  VornActorCharacter& m_Character;
  engine::RoutineHandle m_MoveRoutine;
  Vector3 m_MoveInput;
  Vector3 m_LookDirection;
  bool m_IsStop = false;  // whether the last position from the server is the end of a walk
  Vector3 m_ErrorPosition;
  // The mean of the directions received since the last step.
  Vector3 m_AccumulatedDirection;
  int32_t m_AccumulatedDirectionCount = 0;
  engine::Quaternion m_StartRotation;
  float m_RotationTime = 0;  // progress of a turn, 0 to 1
  double m_SteppedAt = -1;   // game time
};

}  // namespace battle
