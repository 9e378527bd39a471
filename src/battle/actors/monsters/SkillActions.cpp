/*
 * Lets a monster choose a skill and then use it. SkillSelectAction leaves its choice in the
 * monster's SelectedSkill, and AttackAction reads it from there, so a selection has to come before
 * an attack. AttackAction looks up the skill's rows again, finds the target, checks cooldown and
 * chance, and then either sets a destination or hands over to Use. AimAt stands apart from both
 * and computes the direction for a skill from the positions of caster and target.
 */
#include "battle/actors/monsters/SkillActions.h"

#include <algorithm>

#include "battle/actors/VornActorMonster.h"
#include "battle/actors/monsters/Decisions.h"
#include "battle/actors/monsters/MoveActions.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/math/Random.h"
#include "engine/reflect/Describe.h"

namespace battle {

REGISTER_CLASS(SkillSelectAction, "Zarn.Vorn.MonsterAI.SkillSelectAction");
REGISTER_CLASS(AttackAction, "Zarn.Vorn.MonsterAI.AttackAction");

namespace {

// An entry whose level row is not found gives empty rows. Callers test for that before they touch
// Skill or Level.
SkillRows RowsOf(const data::MonsterSkill& entry) {
  const Shared<data::SkillLevel> level = VornSkillManager::GetSkillLevelData(entry.SkillLevelId);
  return level ? SkillRows{VornSkillManager::GetSkillData(level->SkillId), level} : SkillRows{};
}

float Measure(VornActorMonster& monster, data::SkillConditionType type) {
  using enum data::SkillConditionType;
  switch (type) {
    case Hp:
      return HitPointPercent(monster);
    case AssistantQTY: {
      std::size_t count = 0;
      for (const auto& [effectId, summons] : monster.ActorSkill().SummonDict)
        count += summons.SummonUids.size();
      return float(count);
    }
    case Distance:
    case LairDistance:
      return -1;
    case Invisibility:
      // Measured values are compared with an inclusive range, so a condition from 0 to 1 accepts
      // only an invisible monster, and one from -1 to 0 only a visible one.
      return monster.Dynamic().IsInvisibility ? 1 : -1;
    default:
      return 0;
  }
}

bool CanUse(VornActorMonster& monster, const data::MonsterSkill& entry) {
  const SkillRows rows = RowsOf(entry);
  if (!rows || !monster.CheckIfSkillCooldownElapsed(rows.Skill->Id)) return false;
  const data::Skill& skill = *rows.Skill;
  if (skill.Type == data::SkillType::Passive || skill.Type == data::SkillType::PassiveAura)
    return false;
  // A provoked or silenced monster is left with its normal attacks.
  if ((monster.Dynamic().IsProvoked || monster.Dynamic().IsSilence) && !skill.IsNormalAttack)
    return false;
  return entry.SkillConditions.IsNoneOrEmpty() ||
         std::all_of(entry.SkillConditions.begin(), entry.SkillConditions.end(),
                     [&](const auto& condition) {
                       const float value = Measure(monster, condition->ConditionType);
                       return condition->MinValue <= value && value <= condition->MaxValue;
                     });
}

void Use(VornActorMonster& monster, const SkillRows& rows, const VornActorBase& target) {
  // This is a squared length, so a destination up to 0.1 away is left alone. A farther one is
  // replaced by the monster's own position, which keeps it from walking on during the skill.
  if ((monster.PendingTargetPosition - monster.Position()).LengthSquared() > 0.01F) {
    SetPendingDestination(monster, monster.Position());
  }
  monster.SetMoveAnimation(false);
  float delay = monster.SelectedSkill->Delay;
  // Attack speed shortens only normal attacks: a delay of 3 at speed 1.5 becomes 2. The test for a
  // positive speed also prevents a division by zero.
  if (rows.Skill->IsNormalAttack && monster.Static().AttackSpeed > 0)
    delay /= monster.Static().AttackSpeed;
  monster.ResetSkillCoolDown(rows.Skill->Id, delay);
  if (monster.IsLockTarget()) monster.SetTarget(monster.TargetUID, monster.TargetActorType, true);
  // This must come last, because the skill can kill the monster.
  monster.OnUseSkillCallback({.MonsterId = monster.UID(),
                              .SkillId = rows.Skill->Id,
                              .SkillLevel = rows.Level->Level,
                              .TargetId = target.UID(),
                              .TargetType = target.Kind()});
}

}  // namespace

Vector3 AimAt(const VornActorBase& caster, const VornActorBase& target, const data::Skill& skill,
              const data::SkillLevel& level) {
  Vector3 direction = target.Position() - caster.Position();
  direction.y = 0;
  const bool isCircle = skill.AreaType == data::AreaType::Circle;
  const bool isFromCaster = skill.OriginType == data::OriginType::Caster;
  // On the same spot there is no direction, so the caster's forward direction is used. A circle
  // keeps the zero vector, which means no offset.
  if (direction == Vector3::Zero && !isCircle) return {caster.Forward().x, 0, caster.Forward().z};
  if (level.AreaDistance == 0) return direction;
  if (skill.AreaType == data::AreaType::Linear && isFromCaster) return direction.Normalized();
  // A target 5 away with an AreaDistance of 10 gives a vector of length 0.5. The check for zero
  // above protects this division.
  return isCircle && !isFromCaster ? direction / level.AreaDistance : direction;
}

void SkillSelectAction::Act(VornActorMonster& monster) {
  // Cleared first, so that every early return leaves nothing selected and AttackAction then does
  // nothing.
  monster.SelectedSkill = nullptr;
  const auto skills = monster.StateSkills.find(TargetState);
  if (skills == monster.StateSkills.end() || !skills->second || !monster.IsReady()) return;
  // The order of the list is the priority, because the search ends at the first usable entry.
  for (const Shared<data::MonsterSkill>& entry : skills->second) {
    if (!CanUse(monster, *entry)) continue;
    monster.SelectedSkill = entry;
    return;
  }
}

void AttackAction::Act(VornActorMonster& monster) {
  if (!monster.SelectedSkill || monster.GetIsDead() || !monster.IsReady()) return;
  SkillRows rows = RowsOf(*monster.SelectedSkill);
  if (!rows) return;

  // Without a target (-1), or with a skill that may target its user, the monster itself stays the
  // target. The distance is then 0, which is in reach.
  ActorRef target = &monster;
  if (monster.TargetUID != -1 && !HasAny(rows.Skill->TargetType, data::TargetType::Self)) {
    target = monster.GetTargetActor();
    if (!CanDetect(monster, target, rows.Skill->TargetType)) return monster.ResetTarget();
  }
  if (monster.ForceUseSkillLevel > 0) {
    if (const auto forced = rows.Skill->GetSkillLevelData(monster.ForceUseSkillLevel))
      rows.Level = forced;
  }
  // Use restarts this cooldown while the selection stays in place, so this check keeps the same
  // selection from being used again at once.
  if (!monster.CheckIfSkillCooldownElapsed(rows.Skill->Id)) return;
  // A Chance of 30 passes about 30 of 100 rolls, and 0 passes none. A failed roll starts no
  // cooldown, but it also skips the walk towards the target in this call.
  if (engine::Local<engine::Random>().NextFloat(0, 100) >= monster.SelectedSkill->Chance) return;

  // With an attack range of 2 and an area distance of 6, the monster walks while the squared
  // distance is above 36.
  const float reach = std::max(monster.Static().AttackRange, rows.Level->AreaDistance);
  if ((target->Position() - monster.Position()).LengthSquared() > reach * reach) {
    SetPendingDestination(monster, target->Position());
  } else {
    Use(monster, rows, *target);
  }
}

}  // namespace battle
