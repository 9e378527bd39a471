/*
 * Moves an actor against its will, step by step in a push or drag, or at once in a warp. Each push
 * is a routine that Start runs after it has ended the previous push and locked the actor's
 * movement and skills. The routine calls PushMove in its steps, or places the actor directly, and
 * leaves through Finish. Where the rules apply, Finish goes on through StopPush and EndPush to
 * Release, which unlocks the actor. Elsewhere the actor stays locked until StopPush, SetMoveable,
 * Reset or another push ends it.
 */
#include "battle/actors/movement/ForcedMovement.h"

#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/world/grid/VornMapSystem.h"
#include "engine/navigation/Navigation.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"

namespace battle {
namespace {

using engine::Time;

constexpr int SearchAttempts = 30;
constexpr float SampleRadius = 1;
// Distance in metres between two positions in a search for walkable ground.
constexpr float FineStep = 0.2f;
constexpr float WorldStep = 5;
// A search over the whole map goes towards a point this far north of its middle.
constexpr float WorldOriginOffset = 15;
// Tolerance added to the limit of a push to a target: with a limit of 5, goals up to 6 from the
// start are accepted.
constexpr float AdditionalLimitRadius = 1;
// Seconds. Prevents an additional step because of rounding errors.
constexpr float RoundingMargin = 1e-4f;

Ref<VornMapSystem> Map() {
  return framework::ZarnFramework::GetSystem<VornMapSystem>();
}

}  // namespace

engine::NavAgent& ForcedMovement::Agent() const {
  return *m_Actor.Agent();
}

void ForcedMovement::SetMoveable(bool isMoveable, bool setUseSkill) {
  // Repeated, because the callback at the end of a push may start another one.
  while (m_IsPushing) StopPush(false, m_Actor.Position());
  Agent().SetEnabled(true);
  if (!isMoveable) {
    StopMoveAgent(true);
    m_Actor.IsMoving = false;
  }
  m_IsMoveable = isMoveable;
  // Skills are blocked only if the actor is held and setUseSkill is true. Any other combination
  // allows them, even if they were blocked before.
  m_Actor.ActorSkill().AbleToUseSkill = isMoveable || !setUseSkill;
}

// Returns true only if this call stopped the agent, not if it was already stopped.
bool ForcedMovement::StopMoveAgent(bool isResetPath) {
  if (!m_Actor.IsActiveInScene() || !Agent().IsOnMesh() || Agent().IsStopped()) return false;
  if (isResetPath) Agent().ClearPath();
  Agent().SetStopped(true);
  return true;
}

void ForcedMovement::PushTo(Vector3 direction, float speed, float duration,
                            bool ignoreLowObstacle) {
  // A speed of zero leaves a running push untouched, because Start is not reached.
  if (speed == 0) return;
  Start(DoPushTo({m_Actor.Position(), speed, ignoreLowObstacle}, direction, duration));
}

void ForcedMovement::PushToTarget(ActorRef target, float targetRadius, float speed,
                                  float limitRadius, bool ignoreLowObstacle) {
  if (speed == 0) return;
  Start(DoPushToTarget({m_Actor.Position(), speed, ignoreLowObstacle}, target.Get(), targetRadius,
                       limitRadius));
}

void ForcedMovement::PushToTarget(Vector3 targetPosition, float speed, bool ignoreLowObstacle) {
  if (speed == 0) return;
  Start(DoPushToTarget({m_Actor.Position(), speed, ignoreLowObstacle}, targetPosition));
}

void ForcedMovement::DragToTarget(ActorRef target, float speed, float duration, bool hideActor,
                                  bool ignoreLowObstacle) {
  // Zero speed is valid here, unlike in the pushes: the actor is then placed on the target in each
  // step.
  Start(DoDragToTarget({m_Actor.Position(), speed, ignoreLowObstacle}, target.Get(), duration,
                       hideActor));
}

void ForcedMovement::Start(engine::Routine push) {
  if (!m_Actor.IsActiveInScene()) return;
  // Others have already heard of the new push, which replaces the old one for them too.
  while (m_IsPushing) EndPush(false, m_Actor.Position());
  // This must come before m_IsPushing is set. SetMoveable ends pushes for as long as the flag is
  // true, so it would end the new push too.
  SetMoveable(false, true);
  m_IsPushing = true;
  // Release increases this counter, so a changed value after StartRoutine shows that the push is
  // already over. Its handle must not be stored then, because a callback may have started another
  // push whose handle is in m_PushToRoutine.
  const uint32_t ended = m_EndedPushes;
  engine::RoutineHandle routine = m_Actor.StartRoutine(std::move(push));
  // A push can end in its first step.
  if (m_EndedPushes == ended) {
    m_PushToRoutine = routine;
  } else {
    routine.Stop();
  }
}

engine::Routine ForcedMovement::DoPushTo(Course course, Vector3 direction, float duration) {
  Vector3 target = course.Start;
  duration -= RoundingMargin;
  while (duration > 0 && !IsFinishedOff()) {
    // The target is computed anew from the current position and the time left: at speed 10 with
    // 0.5 s left, it lies 5 m ahead.
    target = m_Actor.Position() + direction.Normalized() * course.Speed * duration;
    PushMove(course, target, direction);
    duration -= Time::FixedDelta();
    co_await engine::FixedStep();
  }
  // Only a push that has used up its time is a success. One cut short by IsFinishedOff is not.
  Finish(duration <= 0, target);
}

engine::Routine ForcedMovement::DoPushToTarget(Course course, ActorLife target, float targetRadius,
                                               float limitRadius) {
  std::optional<Vector3> goal;
  bool hasArrived = false;
  // The target can move or vanish during the push, so it is looked up again in each step. The time
  // limit ends a push that never arrives.
  for (float left = LIMIT_PUSH_DURATION; target.GetActive() && !IsFinishedOff();
       left -= Time::FixedDelta()) {
    const Vector3 targetPosition = target.Get()->Position();
    const Vector3 direction = (targetPosition - m_Actor.Position()).Normalized();
    const auto reachable = [&](Vector3 point) {
      return GetReachablePosition(course.Start, point, {.Step = FineStep});
    };
    // The goal lies before the target by both radii: a targetRadius of 1 and an actor radius of
    // 0.5 stop the actor 1.5 m short of it.
    const Vector3 reach =
        reachable(targetPosition - direction * (targetRadius + m_Actor.ActorRadius()));
    // The goal follows the target while it stays within the limit around the start. After that the
    // last accepted goal is kept. If there has been none, the goal is a point limitRadius away
    // from the start.
    if (limitRadius <= 0 ||
        ObjectManager::IsObjectInRange(course.Start, reach, limitRadius + AdditionalLimitRadius)) {
      goal = reach;
    } else if (!goal) {
      goal = reachable(course.Start + direction * limitRadius);
    }
    hasArrived = ArriveAt(*goal);
    if (hasArrived || left <= 0) break;
    PushMove(course, *goal, (*goal - m_Actor.Position()).Normalized());
    co_await engine::FixedStep();
  }
  // The goal is still empty if the loop ended before its first pass, and the start serves as the
  // landing place then.
  Finish(hasArrived, goal.value_or(course.Start));
}

engine::Routine ForcedMovement::DoPushToTarget(Course course, Vector3 targetPosition) {
  bool hasArrived = false;
  // Unlike a push to an actor, this one carries on with an actor that is finished off, unless it
  // is also stunned.
  for (float left = LIMIT_PUSH_DURATION; !(IsFinishedOff() && m_Actor.Dynamic().IsStun);
       left -= Time::FixedDelta()) {
    hasArrived = ArriveAt(targetPosition);
    if (hasArrived || left <= 0) break;
    PushMove(course, targetPosition, (targetPosition - m_Actor.Position()).Normalized());
    co_await engine::FixedStep();
  }
  Finish(hasArrived, targetPosition);
}

engine::Routine ForcedMovement::DoDragToTarget(Course course, ActorLife target, float duration,
                                               bool hideActor) {
  m_Actor.SetActiveHiding(hideActor);
  while (duration > 0 && target.GetActive() && !(IsFinishedOff() && m_Actor.Dynamic().IsStun)) {
    const Vector3 targetPosition = target.Get()->Position();
    if (course.Speed > 0) {
      const Vector3 position = m_Actor.Position();
      const Vector3 reach = GetReachablePosition(course.Start, targetPosition, {});
      const Vector3 direction = (reach - position).Normalized();
      PushMove(course, position + direction * course.Speed * duration, direction);
    } else {
      // With the agent off, PlaceAt sets the object's position directly instead of warping the
      // agent.
      Agent().SetEnabled(false);
      PlaceAt(targetPosition);
      UpdatePosition();
    }
    duration -= Time::FixedDelta();
    co_await engine::FixedStep();
  }
  // A drag that ends here counts as a success, even if the target vanished before the time was up.
  Finish(true, m_Actor.Position());
}

// Makes one step, either along the ground through the agent or, if low obstacles are ignored, in
// flight with the agent off. The flight ends when the current or the next position is close to the
// target.
void ForcedMovement::PushMove(const Course& course, Vector3 targetPosition, Vector3 direction) {
  const Vector3 current = m_Actor.Position();
  const float step = course.Speed * Time::FixedDelta();
  const Vector3 offset = direction * step;
  bool isFlying = false;
  if (course.IgnoreLowObstacle) {
    targetPosition = GetReachablePosition(current, targetPosition, {.Step = FineStep});
    // Closeness grows with speed: 20 gives 0.2 m. The speed may be negative, and a range must not
    // be.
    const float range = std::fabs(course.Speed / 100);
    isFlying = !ObjectManager::IsObjectInRange(current, targetPosition, range) &&
               !ObjectManager::IsObjectInRange(current + offset, targetPosition, range);
    // The actor is coming down from a flight. It needs walkable ground under it before the agent
    // is enabled again below.
    if (!isFlying && !Agent().IsEnabled()) {
      PlaceAt(GetReachablePosition(course.Start, current, {}));
    }
  }
  Agent().SetEnabled(!isFlying);
  if (isFlying) {
    // For a negative speed, the target of DoPushTo already lies behind the actor, so only the
    // length of the step is needed here.
    PlaceAt(MoveTowards(current, targetPosition, std::fabs(step)));
  } else {
    Agent().Move(offset);
  }
  UpdatePosition();
  m_Actor.IsMoving = true;
}

// Moves the actor over the last bit of the way, so that a push ends exactly on its goal.
bool ForcedMovement::ArriveAt(Vector3 point) {
  if (!ObjectManager::IsObjectInRange(m_Actor.Position(), point, TARGET_PUSH_RADIUS)) return false;
  PlaceAt(point);
  return true;
}

void ForcedMovement::Finish(bool isSuccess, Vector3 landing) {
  if (!Agent().IsEnabled()) {
    // If a wall has stopped the flight, the actor must not land behind it.
    PlaceAt(GetReachablePosition(m_Actor.Position(), landing, {.Step = FineStep}));
    Agent().SetEnabled(true);
  }
  if (framework::AppliesRules()) StopPush(isSuccess, m_Actor.Position());
}

// Death alone does not end a push. The actor must be incapacitated as well.
bool ForcedMovement::IsFinishedOff() const {
  return m_Actor.GetIsDead() && m_Actor.GetIsIncapacitated();
}

void ForcedMovement::StopPush(bool isSuccess, Vector3 position) {
  // Makes repeated calls harmless, so the callbacks of one push do not run twice.
  if (!m_IsPushing) return;
  m_Actor.Combat().PerformStopPush(&m_Actor, position, isSuccess);
  EndPush(isSuccess, position);
}

void ForcedMovement::EndPush(bool isSuccess, Vector3 position) {
  m_Actor.AC->SetTrigger(data::AnimationType::LoopEnd);
  // The callbacks come last, because they use the final position and may start the next push.
  const engine::Callback<> afterPush = m_Actor.AfterPushCallback.Take();
  // Both callbacks are taken before either runs, so afterPush can set new ones for the next push
  // without changing what is called for this one.
  const engine::Callback<> success = m_Actor.PushSuccessCallback.Take();
  // Clears m_IsPushing before the callbacks run. A push started by one of them would otherwise
  // find this one still running and end it again.
  Release();
  Agent().SetEnabled(true);
  m_Actor.SetActiveHiding(false);
  PlaceAt(position);
  UpdatePosition();
  afterPush();
  if (isSuccess) success();
}

void ForcedMovement::Reset() {
  // Dropped without a call, so that they cannot fire at the end of a later push.
  m_Actor.AfterPushCallback = m_Actor.PushSuccessCallback = nullptr;
  Release();
}

void ForcedMovement::Release() {
  ++m_EndedPushes;
  m_PushToRoutine.Stop();
  m_Actor.IsMoving = m_IsPushing = false;
  m_Actor.ActorSkill().AbleToUseSkill = m_IsMoveable = true;
}

void ForcedMovement::WarpTo(Vector3 target, const WarpOptions& options) {
  // On a map of 200 by 200, this is the point (100, 0, 115).
  const Vector3 middle(float(Map()->MapSizeX) / 2, 0,
                       float(Map()->MapSizeZ) / 2 + WorldOriginOffset);
  // The search tries the target first and then 29 steps back from it, so the coarse step for the
  // whole map covers up to 145 m.
  const Vector3 place = GetReachablePosition(
      options.TowardsActor ? m_Actor.Position() : middle, target,
      {.IgnoreHighObstacle = true, .Step = options.TowardsActor ? ReachOptions().Step : WorldStep});
  if (!Agent().IsActiveAndEnabled()) {
    // The object is moved before the agent is enabled, so that the agent starts on the ground that
    // was found.
    m_Actor.GetObject().SetPosition(place);
    Agent().SetEnabled(true);
  }
  PlaceAt(place);
  if (!options.KeepTargeting) m_Actor.Combat().CheckUnTargetOnTargetWarp(&m_Actor);
  if (m_Actor.IsNotUpdateCell) return;
  // Leaves no way to go, so a walk towards an older position ends. Walking::DoMoveTo sets its
  // target again after a small warp for this reason.
  m_Actor.TargetPosition = m_Actor.Position();
  UpdatePosition();
}

void ForcedMovement::PlaceAt(Vector3 position) {
  if (!Agent().IsActiveAndEnabled() || !Agent().Warp(position)) {
    m_Actor.GetObject().SetPosition(position);
  }
}

// Goes back from the target towards the origin until there is walkable ground within SampleRadius.
// Unless high obstacles are ignored, the tried point must also be visible from the actor's current
// position, not from the origin. If all attempts fail, the actor's own position is returned, so
// the caller moves it nowhere.
Vector3 ForcedMovement::GetReachablePosition(Vector3 origin, Vector3 target,
                                             const ReachOptions& options) const {
  const Vector3 position = m_Actor.Position();
  for (int attempt = 0; attempt < SearchAttempts; ++attempt) {
    const auto ground = engine::Navigation::NearestPoint(target, SampleRadius,
                                                         NavAreaMask(engine::NavArea::Walkable));
    if (ground &&
        (options.IgnoreHighObstacle || ObjectManager::IsObjectVisible(position, target))) {
      return *ground;
    }
    target += (origin - target).Normalized() * options.Step;
  }
  return position;
}

void ForcedMovement::UpdatePosition() {
  const net::Position position(m_Actor.Position());
  if (m_Actor.IsMonster()) {
    Map()->UpdateMonsterPosition(m_Actor.UID(), position);
  } else if (const CharacterRef character = m_Actor.AsCharacter()) {
    character->RecordPlacement();
    Map()->UpdateActorPosition(m_Actor.UID(), position);
  }
}

}  // namespace battle
