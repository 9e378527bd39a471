#include "battle/actors/movement/Walking.h"

#include <limits>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "engine/core/Time.h"

namespace battle {
namespace {

using engine::Quaternion;
using engine::Time;

constexpr float TurnsPerSecond = 10;
// Distances in metres to a position from a broadcast: below the first, the character has arrived;
// above the second, it warps.
constexpr float ArrivalDistance = 0.1f;
constexpr float CatchUpDistance = 4;
constexpr float LeastProgress = 0.005f;  // of a step that no obstacle blocks
// After lost broadcasts, a character is behind its position on the server. Beyond this distance in
// metres it walks faster, up to the factor below.
constexpr float HurryDistance = 0.6f;
constexpr float MostHurry = 2;

}  // namespace

void Walking::SmoothMove(Vector3 direction, Vector3 error) {
  m_ErrorPosition = error;
  m_MoveInput = direction;
  const auto count = float(m_AccumulatedDirectionCount++);
  m_AccumulatedDirection = (m_AccumulatedDirection * count + direction) / (count + 1);
  BeginTurn();
  if (!m_MoveRoutine.IsRunning() && m_Character.IsActiveInScene()) {
    m_MoveRoutine = m_Character.StartRoutine(DoMove());
  }
}

engine::Routine Walking::DoMove() {
  if (HasDirection() && HasJustStepped()) co_await engine::FixedStep();
  while (HasDirection()) {
    if (m_Character.IsMoveable()) {
      m_Character.SetMoveAnimation(true);
      BeginStep(m_MoveInput);
      m_Character.Agent()->Move(Direction() * StepLength());
      // With the correction, a client could pass a tree on another side than the server.
      if (m_ErrorPosition != Vector3::Zero)
        m_Character.Agent()->Move(m_ErrorPosition * StepLength());
      EndStep();
    }
    m_AccumulatedDirection = m_MoveInput;
    m_AccumulatedDirectionCount = 0;
    co_await engine::FixedStep();
  }
  m_AccumulatedDirectionCount = 0;
  m_Character.IsMoving = false;
  m_Character.SetMoveAnimation(false);
}

Vector3 Walking::Direction() const {
  // Opposite directions within one step add up to zero. The last of them is still valid then.
  return m_AccumulatedDirection == Vector3::Zero ? m_MoveInput : m_AccumulatedDirection;
}

bool Walking::HasDirection() const {
  return Direction().LengthSquared() > std::numeric_limits<float>::denorm_min();
}

void Walking::SmoothMoveTo(Vector3 position, Vector3 look) {
  m_MoveInput = m_AccumulatedDirection = {};
  m_AccumulatedDirectionCount = 0;
  m_Character.TargetPosition = position;
  m_IsStop = look == Vector3::Zero;
  if (!m_IsStop) {
    m_LookDirection = look;
    BeginTurn();
  }
  if (!m_Character.IsActiveInScene() || !m_Character.Agent()->IsOnMesh()) {
    m_Character.SetDirection(m_LookDirection);
    m_Character.WarpTo(position);
    m_Character.RecordPlacement();
  } else {
    m_MoveRoutine.Stop();
    m_MoveRoutine = m_Character.StartRoutine(DoMoveTo());
  }
}

engine::Routine Walking::DoMoveTo() {
  // The character often arrives just before the next position does. A step at any other time would
  // then be seen as a jerk.
  if (WayToTarget().Length() > ArrivalDistance) co_await engine::FixedStep();
  // Steering or a push takes over. The server sends the position at the end of a push.
  while (m_MoveInput == Vector3::Zero && !m_Character.IsPushing() &&
         WayToTarget().Length() > ArrivalDistance) {
    // Whoever is held, for example by an attack, glides and keeps the direction of the attack.
    if (m_Character.IsMoveable()) {
      BeginStep(m_LookDirection);
    } else {
      m_Character.IsMoving = false;
      m_RotationTime = 1;
    }
    const Vector3 target = m_Character.TargetPosition;
    const float distance = WayToTarget().Length();
    const float hurry = std::clamp(distance / HurryDistance, 1.0f, MostHurry);
    const Vector3 step = MoveTowards(Vector3::Zero, WayToTarget(), StepLength() * hurry);
    if (m_Character.Agent()->IsOnMesh()) {
      m_Character.Agent()->Move(step);
    } else {
      m_Character.WarpTo(m_Character.Position() + step);
      m_Character.TargetPosition = target;
    }
    m_Character.MoveCallback();
    // No other position follows a stop, so an obstacle on the way is skipped.
    const bool isBlocked = m_IsStop && WayToTarget().Length() > distance - LeastProgress;
    if (isBlocked || distance > CatchUpDistance)
      m_Character.WarpTo(target, {.KeepTargeting = true});
    EndStep();
    co_await engine::FixedStep();
  }
  m_Character.IsMoving = false;
}

void Walking::StopMoveRoutine() {
  if (m_MoveRoutine.IsRunning()) {
    Reset();
    m_Character.OnStopMoving();
  }
  m_Character.SetMoveAnimation(false);
  m_Character.IsMoving = false;
}

void Walking::Reset() {
  m_MoveRoutine.Stop();
  m_MoveRoutine = {};
  m_LookDirection = {};
  m_AccumulatedDirectionCount = 0;
}

void Walking::BeginTurn() {
  m_RotationTime = 0;
  m_StartRotation = m_Character.GetObject().Rotation();
}

void Walking::BeginStep(Vector3 look) {
  m_Character.IsMoving = true;
  m_Character.Combat().TellCancelled(m_Character, m_Character.ActorStatusEffect().CancelStatus(
                                                      SkillOrItem, data::EffectCancelType::Move));
  if (m_RotationTime >= 1 || look == Vector3::Zero) return;
  m_RotationTime += Time::FixedDelta() * TurnsPerSecond;
  m_Character.GetObject().SetRotation(
      Slerp(m_StartRotation, Quaternion::LookRotation(look), m_RotationTime));
}

void Walking::EndStep() {
  m_SteppedAt = Time::Now();
  m_Character.RecordPlacement();
}

bool Walking::HasJustStepped() const {
  constexpr double Rounding = 1e-4;
  return Time::Now() - m_SteppedAt < Time::FixedSeconds - Rounding;
}

Vector3 Walking::WayToTarget() const {
  const Vector3 way = m_Character.TargetPosition - m_Character.Position();
  return {way.x, 0, way.z};
}

float Walking::StepLength() const {
  return m_Character.Static().MovementSpeed * Time::FixedDelta();
}

}  // namespace battle
