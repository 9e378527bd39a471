/*
 * Moves the owner of a status by blinks, dashes, knockbacks and drags. Lasting movements first
 * stop the owner's walking on every side. Where the rules apply, the handler then works out a
 * push, hands it to the combat system and starts the motion on the owner. The final call of a
 * lasting movement goes to EndPush.
 */
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/combat/Push.h"
#include "battle/skills/casting/CasterMovement.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/status/EffectHandlers.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

using data::RefAttribute;
using framework::AppliesRules;

namespace {

// Kept apart from ReferredActor so that callers can tell a row that names no actor from one whose
// actor has left. Both give null there.
bool RefersToActor(const EffectTinker& effect) {
  const RefAttribute attribute = effect.RefSkillEffect->RefAttribute;
  return attribute == RefAttribute::Caster || attribute == RefAttribute::Target;
}

bool RefersToPosition(const EffectTinker& effect) {
  return effect.RefSkillEffect->RefAttribute == RefAttribute::Position;
}

// Null if it refers to no actor, or if that actor has left.
VornActorBase* ReferredActor(const EffectTinker& effect) {
  if (!RefersToActor(effect)) return nullptr;
  return effect.RefSkillEffect->RefAttribute == RefAttribute::Caster ? effect.Caster()
                                                                     : effect.Target();
}

// Moves the actor by the effect's value in metres within its duration.
void PushAlong(const EffectTinker& effect, VornActorBase& owner, const Vector3& direction) {
  // 6 metres in 0.5 seconds give a speed of 12. A negative value gives a negative speed and so
  // reverses the direction. The duration must not be 0 here.
  const float speed = effect.Value / effect.Duration;
  owner.Combat().PerformPush(&owner,
                             {.Direction = direction, .Speed = speed, .Duration = effect.Duration});
  owner.PushTo(direction, speed, effect.Duration, false);
}

void Blink(const EffectTinker& effect, VornActorBase& owner) {
  const Vector3 from = owner.Position();
  // Without a distance, the owner goes as far towards the aimed point as it can reach, and every
  // side does this for itself.
  if (effect.Value == 0) {
    return owner.WarpTo(
        owner.GetReachablePosition(from, effect.TargetPosition, {.IgnoreHighObstacle = true}),
        {.TowardsActor = true});
  }
  if (!AppliesRules()) return;
  // The length is always Value, whatever the distance to the aimed point. With a value of 5 and a
  // point 3 metres away, the way leads 2 metres past it, before GetReachablePosition limits it.
  const Vector3 way = (effect.TargetPosition - from).Normalized() * effect.Value;
  const Vector3 point = owner.GetReachablePosition(from, from + way, {.IgnoreHighObstacle = true});
  owner.Combat().PerformPush(&owner, {.TargetPosition = point, .Direction = way});
  owner.WarpTo(point, {.TowardsActor = true});
}

// On an online client, the push that is running may already be a later one. The server ends it.
void EndPush(VornActorBase& owner) {
  if (AppliesRules()) owner.StopPush(false, owner.Position());
}

// With an actor or a position as reference, Value is the speed. Otherwise it is the distance to
// cover within the duration, as PushAlong takes it.
void Dash(const EffectTinker& effect, VornActorBase& owner) {
  Push push{.Speed = effect.Value,
            .Duration = effect.Duration,
            .LimitRadius = effect.RefSkillEffect->RefValue,
            .IsIgnoreLowObstacle = true};
  if (RefersToActor(effect)) {
    // An actor that has left cancels the dash, although the owner has already stopped walking.
    if (!(push.TargetActor = ReferredActor(effect))) return;
    owner.Combat().PerformPush(&owner, push);
    owner.PushToTarget(push.TargetActor, push.TargetActor->ActorRadius(), push.Speed,
                       push.LimitRadius, true);
  } else if (RefersToPosition(effect)) {
    push.TargetPosition = owner.GetReachablePosition(owner.Position(), effect.TargetPosition);
    owner.Combat().PerformPush(&owner, push);
    owner.PushToTarget(push.TargetPosition, push.Speed, true);
  } else {
    const bool isOwnDoing =
        effect.CasterId == effect.TargetId && effect.CasterType == effect.TargetType;
    // An actor that moves itself heads for the point it aimed at. One moved by somebody else is
    // moved relative to CenterPosition, which WorkOutValue fills in only for values in metres.
    const Vector3 towards = isOwnDoing ? effect.TargetPosition : effect.CenterPosition;
    PushAlong(effect, owner, (towards - owner.Position()).Normalized());
  }
}

}  // namespace

void EffectKeyDistance(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  if (isCompleted) return EndPush(owner);
  // Asks the row and not effect.Duration, which includes the delay: a blink with a delay of 0.5
  // has an effect.Duration of 0.5. A value of 0 has a meaning for a blink, so the check for it
  // comes afterwards.
  if (effect.RefSkillEffect->Duration == 0) return Blink(effect, owner);
  if (effect.Value == 0) return;
  StopWalking(owner);
  if (AppliesRules()) Dash(effect, owner);
}

void EffectKeyRandomDistance(EffectTinker& effect, VornActorBase& owner, bool) {
  // Value only decides whether the warp happens. The point is the one that came with the
  // application.
  if (effect.Value != 0) owner.WarpTo(effect.TargetPosition, {.TowardsActor = true});
}

// Positive values pull towards the source, and negative ones push away from it.
void EffectKeyKnockback(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  if (isCompleted) return EndPush(owner);
  // Also keeps the division in PushAlong away from a duration of 0 and from the -1 of an unlimited
  // status.
  if (effect.Value == 0 || effect.Duration <= 0) return;
  StopWalking(owner);
  if (AppliesRules()) {
    const VornActorBase* actor = ReferredActor(effect);
    // Without this check, a departed actor would fall through to CenterPosition as the source.
    if (RefersToActor(effect) && actor == nullptr) return;
    const Vector3 source = actor                      ? actor->Position()
                           : RefersToPosition(effect) ? effect.TargetPosition
                                                      : effect.CenterPosition;
    Vector3 direction = (source - owner.Position()).Normalized();
    // An owner standing exactly on the source has no direction to be pushed in, so one is drawn on
    // the ground plane. Only sides that apply the rules draw from RuleDice.
    if (direction == Vector3::Zero) {
      direction.x = RuleDice().NextFloat(-1, 1);
      direction.z = RuleDice().NextFloat(-1, 1);
    }
    PushAlong(effect, owner, direction);
  }
  InterruptSkill(owner);
}

void EffectKeyDrag(EffectTinker& effect, VornActorBase& owner, bool isCompleted) {
  if (isCompleted) return EndPush(owner);
  StopWalking(owner);
  if (AppliesRules()) {
    // Value is the speed here and is not divided by the duration. The actor is hidden only if
    // RefValue is exactly 1.
    const Push drag{
        .TargetActor = ReferredActor(effect),
        .TargetPosition = RefersToPosition(effect) ? effect.TargetPosition : Vector3::Zero,
        .Speed = effect.Value,
        .Duration = effect.Duration,
        .IsDrag = true,
        .IsHideActor = effect.RefSkillEffect->RefValue == 1};
    if (RefersToActor(effect) && !drag.TargetActor) return;
    owner.Combat().PerformPush(&owner, drag);
    // A drag to a position has no actor to follow, so it ends with PerformPush.
    if (drag.TargetActor)
      owner.DragToTarget(drag.TargetActor, drag.Speed, drag.Duration, drag.IsHideActor, false);
  }
  InterruptSkill(owner);
}

}  // namespace battle
