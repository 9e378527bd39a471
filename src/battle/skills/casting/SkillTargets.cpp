/*
 * Chooses whom a skill without projectiles hits. The area type decides between a search ahead of
 * the caster, a search around it and the handling of a single target, which may fall back to
 * either search. Results are appended to the caller's list.
 */
#include "battle/skills/casting/SkillTargets.h"

#include "battle/actors/VornActorBase.h"

namespace battle {

using data::AreaType;

TargetFilter HitFilter(const data::Skill& skill) {
  return {.Type = skill.TargetType,
          .Status = AnyLivingTarget,
          .IncludeWard = skill.CanAttackWard,
          .IncludeBehindObstacle = true,
          .IncludeActorRadius = true};
}

void SelectTargets(ActorList& targets, const SkillCast& cast, VornActorBase& caster,
                   float recheckSingleRadius) {
  const data::SkillLevel& level = *cast.Level;
  const Vector3 position = caster.Position();
  TargetFilter filter = HitFilter(*cast.Skill);
  const auto around = [&](AreaType area) {
    ObjectManager::FindColliderObjects(targets, &caster, level, area, level.AreaRadius, position,
                                       position, filter);
  };
  const auto ahead = [&](AreaType area) {
    // An aim without a direction falls back to where the caster faces.
    const Vector3 direction = cast.Direction.Normalized();
    ObjectManager::FindColliderObjects(targets, &caster, level, area, level.AreaDistance, position,
                                       direction == Vector3::Zero ? caster.Forward() : direction,
                                       filter);
  };
  const AreaType area = cast.Skill->AreaType;
  if (area == AreaType::Linear || area == AreaType::Cone) return ahead(area);
  if (area != AreaType::Single) return around(AreaType::Circle);

  // This affects only the two searches below, since the check of the cast's own target receives
  // just type and status.
  filter.IncludeBehindObstacle = false;
  if (!cast.HasTarget) return ahead(AreaType::Cone);
  VornActorBase* target = cast.Target.Get();
  if (!ObjectManager::IsTargetObjectActive(&caster, target, filter.Type, filter.Status)) {
    return around(AreaType::Single);
  }
  // The target's own radius extends the range: recheck radius 3 and actor radius 0.5 allow 3.5.
  // Zero or less skips the test.
  if (recheckSingleRadius <= 0 ||
      ObjectManager::IsObjectInRange(position, target->Position(),
                                     recheckSingleRadius + target->ActorRadius())) {
    targets.push_back(target);
  }
}

}  // namespace battle
