/*
 * Picks the actor that a skill is aimed at, checks later whether it can be kept, and derives the
 * direction, offset and floor shapes. ChooseTarget prefers the actors that Targeting already holds
 * and searches only if they do not suit; PointAt then writes the result into the aim. The
 * functions that take an aim expect one with a skill.
 */
#include "battle/client/aiming/AimStart.h"

#include "battle/actors/VornActorBase.h"
#include "battle/client/aiming/TargetSearch.h"
#include "battle/client/aiming/Targeting.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"

namespace battle::client {
namespace {

using data::AreaType;
using framework::AutoTargetPriority;

// Distance is not checked, so a selected actor may suit while out of reach; AimRequests::Use deals
// with that.
bool Suits(VornActorBase* actor, const Aim& aim, VornActorBase& character,
           AutoTargetPriority priority) {
  if (!ObjectManager::IsTargetType(&character, actor, aim.Skill().TargetType)) return false;
  // The priority is strict here: with PlayerFirst, a held monster is turned down so that a search
  // can look for a player.
  if (priority == AutoTargetPriority::PlayerFirst && !actor->IsCharacter()) return false;
  if (priority == AutoTargetPriority::MonsterFirst && !actor->IsMonster()) return false;
  if (ObjectManager::IsWard(actor) && !aim.Skill().CanAttackWard) return false;
  return !aim.SkillObj->IsIgnoreIncapacitated || !actor->GetIsIncapacitated();
}

bool Orbits(const VornSkillObject& skill) {
  return skill.Type == SkillObjectType::Projectile &&
         skill.Projectile.Type == ProjectileType::Orbit;
}

ActorRef FindTarget(const Aim& aim, VornActorBase& character, AutoTargetPriority priority) {
  const data::Skill& skill = aim.Skill();
  return GetTargetInRange(
      character, SearchRange(aim, character),
      {.Type = skill.TargetType,
       .Status = data::TargetStatusDetectionType::Incapacitated,
       .IncludeWard = skill.CanAttackWard,
       .IncludeBehindObstacle = true},
      {priority, aim.SkillObj->OverrideTargetPriority, aim.SkillObj->IsIgnoreIncapacitated});
}

}  // namespace

// Builds a temporary aim for a button and searches directly, without regard to a selected or
// automatic target. An unknown skill gives null.
ActorRef FindTarget(VornActorBase& character, int sequence) {
  Aim aim{.Rows = character.ActorSkill().GetSkillDataFullEnhanceBySequence(sequence)};
  if (aim.Rows) aim.SkillObj = VornSkillManager::GetSkillObject(aim.Skill().Id);
  return aim.HasSkill() ? FindTarget(aim, character, AutoTargetPriority::Any) : nullptr;
}

// An AreaDistance of 6 and an OverDistance of 2 search up to 8 m. A target found at 7 m is still
// beyond the skill's own reach.
float SearchRange(const Aim& aim, VornActorBase& character) {
  return aim.Level().AreaDistance + character.ActorStatistics().OverDistance;
}

VornActorBase* ChooseTarget(const Aim& aim, VornActorBase& character, Targeting& targeting,
                            AutoTargetPriority priority) {
  const VornSkillObject& asset = *aim.SkillObj;
  if (Suits(targeting.SelectedActor(), aim, character, priority)) return targeting.SelectedActor();
  // A skill with its own target priority passes over the present automatic target, so that the
  // search can apply that priority.
  if (asset.OverrideTargetPriority == framework::TargetConditionPriority::None &&
      Suits(targeting.AutoTargetActor(), aim, character, priority)) {
    return targeting.AutoTargetActor();
  }
  // The old automatic target did not serve, so it is dropped even if nothing replaces it.
  targeting.ResetAutoTarget();
  if (aim.IsOnSelf() || Orbits(asset)) return &character;
  if (const ActorRef found = FindTarget(aim, character, priority)) return found.Get();
  // Falling back on the character is allowed only if the skill's target type includes Self.
  return HasAny(aim.Skill().TargetType, data::TargetType::Self) ? &character : nullptr;
}

// Uses the same range as the search, so the two agree on how far away a target may be.
bool KeepsTarget(const Aim& aim, VornActorBase& character) {
  VornActorBase* target = aim.TargetActor.Get();
  return target && CanKeep(*target, character, SearchRange(aim, character)) &&
         !(aim.SkillObj->IsIgnoreIncapacitated && target->GetIsIncapacitated());
}

void PointAt(Aim& aim, const VornActorBase& character, VornActorBase* target) {
  Vector3 way = target ? target->Position() - character.Position() : Vector3::Zero;
  // Height is ignored, so the aim stays level on slopes. A target straight above or below then
  // counts as no direction, and the character's forward is used.
  way.y = 0;
  aim.TargetActor = target;
  aim.Direction = way.Normalized() == Vector3::Zero ? character.Forward() : way.Normalized();
  const float reach = aim.IsPlacedCircle() ? aim.Level().AreaDistance : 0;
  // With an AreaDistance of 6, a target 8 m away puts the circle at 6 m and one 4 m away at 4 m.
  // Other shapes get no offset.
  aim.AreaOffset = aim.Direction * std::min(reach, way.Length());
}

AimShapes ShapesOf(const Aim& aim) {
  const data::SkillLevel& level = aim.Level();
  const bool isSingle = aim.Is(AreaType::Single);
  // A skill on oneself or a circle around the caster needs no range circle. A negative distance
  // becomes 0, which also hides it.
  const bool hasRange = isSingle ? !aim.IsOnSelf() : !aim.Is(AreaType::Circle) || !aim.IsAtCaster();
  return {.RangeDistance = hasRange ? std::max(level.AreaDistance, 0.0f) : 0,
          .IsAreaShown = !isSingle && !aim.Skill().IsNormalAttack,
          .Area = {aim.Skill().AreaType, level.AreaRadius, level.AreaAngle, level.AreaWidth,
                   level.AreaHeight}};
}

}  // namespace battle::client
