/*
 * Translates the movement settings of a skill into a push or warp of its caster. MoveCaster fills
 * one Push, announces it through PerformPush and then starts the matching movement with the same
 * values. Its result tells the caller whether a movement has begun, so that callbacks waiting for
 * the end of one are not left hanging.
 */
#include "battle/skills/casting/CasterMovement.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/combat/Push.h"
#include "battle/skills/data/VornSkillObject.h"

namespace battle {

void StopWalking(VornActorBase& actor) {
  if (const CharacterRef character = actor.AsCharacter()) character->StopMoveRoutine();
  if (const MonsterRef monster = actor.AsMonster()) monster->ResetState();
}

bool MoveCaster(const SkillCast& cast, VornActorBase& caster, const Vector3& endPosition) {
  const VornSkillObject& asset = *cast.Asset;
  Push push{.Direction = cast.Direction.Normalized(),
            .Speed = asset.MoveSpeed,
            .Duration = asset.MoveDuration,
            .IsIgnoreLowObstacle = asset.IgnoreLowObstacle};
  const auto speedToCover = [&](float distance) {
    // A distance of 6 with a duration of 0.5 gives speed 12. Without a duration the speed is 0,
    // which announce rejects.
    return push.Duration > 0 ? distance / push.Duration : 0;
  };
  const auto announce = [&] {
    if (push.Speed > 0) caster.Combat().PerformPush(&caster, push);
    return push.Speed > 0;
  };

  switch (asset.MoveType) {
    case SkillMoveType::MoveForwardByAreaDistance:
      push.Speed = speedToCover(cast.Level->AreaDistance);
      [[fallthrough]];
    case SkillMoveType::MoveForward:
      if (!announce()) return false;
      caster.PushTo(push.Direction, push.Speed, push.Duration, push.IsIgnoreLowObstacle);
      return true;
    case SkillMoveType::MoveFollowTarget:
      push.TargetActor = cast.Target.Get();
      push.LimitRadius = cast.Level->AreaRadius;
      if (!push.TargetActor || !announce()) return false;
      caster.PushToTarget(push.TargetActor, push.TargetActor->ActorRadius(), push.Speed,
                          push.LimitRadius, push.IsIgnoreLowObstacle);
      return true;
    case SkillMoveType::MoveToPositionBySpeed:
    case SkillMoveType::MoveToPositionByDuration:
      push.TargetPosition = caster.GetReachablePosition(caster.Position(), endPosition);
      if (asset.MoveType == SkillMoveType::MoveToPositionByDuration) {
        // Measured to the reachable point, not the requested one. If only 4 of 8 can be covered
        // and the duration is 0.5, the speed is 8 and the move still takes the full duration.
        push.Speed = speedToCover(Distance(caster.Position(), push.TargetPosition));
      }
      if (!announce()) return false;
      caster.PushToTarget(push.TargetPosition, push.Speed, push.IsIgnoreLowObstacle);
      return true;
    case SkillMoveType::Warp:
      // A warp needs no speed, so it is announced directly instead of through announce, which
      // refuses a speed of 0.
      caster.Combat().PerformPush(&caster,
                                  {.TargetPosition = endPosition, .Direction = push.Direction});
      caster.WarpTo(endPosition, {.TowardsActor = true});
      return true;
  }
  return false;
}

}  // namespace battle
