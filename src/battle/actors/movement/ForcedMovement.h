#pragma once

#include "battle/actors/BattleTypes.h"
#include "battle/skills/ActorLife.h"
#include "engine/core/Routine.h"
#include "engine/navigation/NavAgent.h"

namespace battle {

struct ReachOptions;
struct WarpOptions;

// Pushes, drags and warps an actor, or holds it in place. Only one push runs at a time, and it
// moves the actor in each physics step. VornActorBase explains the operations.
class ForcedMovement {
 public:
  static constexpr float LIMIT_PUSH_DURATION = 3;  // seconds, when pushed to an actor or a point
  // Metres from the target that count as arrived.
  static constexpr float TARGET_PUSH_RADIUS = 0.32f;

  explicit ForcedMovement(VornActorBase& actor) : m_Actor(actor) {}

  bool IsMoveable() const { return m_IsMoveable; }
  bool IsPushing() const { return m_IsPushing; }
  // Ends a running push first.
  void SetMoveable(bool isMoveable, bool setUseSkill);
  bool StopMoveAgent(bool isResetPath);

  void PushTo(Vector3 direction, float speed, float duration, bool ignoreLowObstacle);
  void PushToTarget(ActorRef target, float targetRadius, float speed, float limitRadius,
                    bool ignoreLowObstacle);
  void PushToTarget(Vector3 targetPosition, float speed, bool ignoreLowObstacle);
  void DragToTarget(ActorRef target, float speed, float duration, bool hideActor,
                    bool ignoreLowObstacle);
  void StopPush(bool isSuccess, Vector3 position);
  // Ends a running push without informing anybody.
  void Reset();

  void WarpTo(Vector3 target, const WarpOptions& options);
  // Places the actor exactly there, even behind a wall.
  void PlaceAt(Vector3 position);
  Vector3 GetReachablePosition(Vector3 origin, Vector3 target, const ReachOptions& options) const;
  void UpdatePosition();

 private:
  struct Course {
    Vector3 Start;
    float Speed = 0;
    bool IgnoreLowObstacle = false;
  };

  void Start(engine::Routine push);
  // Every push ends here, whoever stops it. Informs nobody.
  void EndPush(bool isSuccess, Vector3 position);
  // Lets the actor move and use skills again.
  void Release();
  engine::Routine DoPushTo(Course course, Vector3 direction, float duration);
  engine::Routine DoPushToTarget(Course course, ActorLife target, float targetRadius,
                                 float limitRadius);
  engine::Routine DoPushToTarget(Course course, Vector3 targetPosition);
  engine::Routine DoDragToTarget(Course course, ActorLife target, float duration, bool hideActor);
  void PushMove(const Course& course, Vector3 targetPosition, Vector3 direction);
  bool ArriveAt(Vector3 point);
  // If the actor is still outside the navigation mesh, it is first moved to the landing place.
  void Finish(bool isSuccess, Vector3 landing);
  bool IsFinishedOff() const;
  engine::NavAgent& Agent() const;

  VornActorBase& m_Actor;
  bool m_IsMoveable = true;
  // On an online client, this stays true after the routine has ended, until the server stops the
  // push.
  bool m_IsPushing = false;
  engine::RoutineHandle m_PushToRoutine;
  uint32_t m_EndedPushes = 0;
};

}  // namespace battle
