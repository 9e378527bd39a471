/*
 * Registers the skill row types by name and implements the lookups and copies behind them. A
 * reader finds a level through Skill and can then turn a placeholder into that level's number.
 * Code that alters values starts from Skill::Copy, which works down through the levels to their
 * effects and conditions, so the stored rows keep their values.
 */
#include "data/tables/SkillTables.h"

#include <algorithm>
#include <string>

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(SkillEffect, "Zarn.Vorn.Database.SkillEffect");
REGISTER_CLASS(SkillCondition, "Zarn.Vorn.Database.SkillCondition");
REGISTER_CLASS(SkillLevel, "Zarn.Vorn.Database.SkillLevel");
REGISTER_CLASS(SkillEnhance, "Zarn.Vorn.Database.SkillEnhance");
REGISTER_CLASS(Skill, "Zarn.Vorn.Database.Skill");
REGISTER_CLASS(EffectCancel, "Zarn.Vorn.Database.EffectCancel");
REGISTER_CLASS(Effect, "Zarn.Vorn.Database.Effect");
REGISTER_CLASS(ItemEffect, "Zarn.Vorn.Database.ItemEffect");
REGISTER_CLASS(MonsterRewardEffect, "Zarn.Vorn.Database.MonsterRewardEffect");
REGISTER_CLASS(CharacterDepartmentEffect, "Zarn.Vorn.Database.CharacterDepartmentEffect");
REGISTER_CLASS(MonsterSkill, "Zarn.Vorn.Database.MonsterSkill");
REGISTER_CLASS(SkillTreeCondition, "Zarn.Vorn.Database.SkillTreeCondition");
REGISTER_CLASS(SkillTree, "Zarn.Vorn.Database.SkillTree");
REGISTER_CLASS(SkillUpgrade, "Zarn.Vorn.Database.SkillUpgrade");

namespace {

// Builds a new list with a new object for each row, in the same order. None comes back as an empty
// list. The entries must not be null, because each one is dereferenced.
template <class T>
engine::List<engine::Shared<T>> CopiesOf(const engine::List<engine::Shared<T>>& rows) {
  auto copies = engine::List<engine::Shared<T>>::New();
  if (!rows) return copies;
  for (const auto& row : rows) {
    // A row's own Copy() comes first, so that SkillLevel rows also duplicate the lists inside
    // them. The copy constructor alone would leave the rows in those lists shared with the
    // original.
    if constexpr (requires { row->Copy(); }) {
      copies.Add(row->Copy());
    } else {
      copies.Add(std::make_shared<T>(*row));
    }
  }
  return copies;
}

}  // namespace

float SkillLevel::GetStatusValue(std::string_view status) const {
  std::string name;
  for (const char letter : status) {
    // Dropping braces and lowering ASCII capitals turns "{Cooldown_Time}" into "cooldown_time".
    // The keys below must therefore be in lower case to match.
    if (letter == '{' || letter == '}') continue;
    name += letter >= 'A' && letter <= 'Z' ? char(letter - 'A' + 'a') : letter;
  }
  // Built from the current members on each call, so an enhanced copy reports its changed numbers.
  // A column without an entry, such as skill_point, gives 0.
  const std::pair<std::string_view, float> values[] = {
      {"cooldown_time", CooldownTime},
      {"interval_cooldown_time", IntervalCooldownTime},
      {"cast_time", CastTime},
      {"delay_time", DelayTime},
      {"duration", Duration},
      {"area_radius", AreaRadius},
      {"area_distance", AreaDistance},
      {"area_angle", AreaAngle},
      {"area_width", AreaWidth},
      {"area_height", AreaHeight},
      {"base_attack", BaseAttack},
      {"magic_attack_multiplier", MagicAttackMultiplier},
      {"physical_attack", float(PhysicalAttack)},
      {"physical_defence", float(PhysicalDefence)},
      {"magic_attack", float(MagicAttack)},
      {"magic_defence", float(MagicDefence)},
      {"true_damage", float(TrueDamage)},
      {"attack_speed", AttackSpeed},
      {"projectile_count", float(ProjectileCount)},
      {"hit_count", float(HitCount)},
      {"ammo_charge", float(Charge)},
      {"animation_speed", AnimationSpeed},
      {"physical_attack_multiplier", PhysicalAttackMultiplier},
  };
  const auto* found = std::ranges::find(values, name, &std::pair<std::string_view, float>::first);
  return found == std::end(values) ? 0 : found->second;
}

engine::Shared<SkillLevel> SkillLevel::Copy() const {
  auto copy = std::make_shared<SkillLevel>(*this);
  copy->AreaDistanceChargeRatio = 0;
  copy->PhysicalAttackChargeRatio = 0;
  copy->MagicAttackChargeRatio = 0;
  copy->SkillEffects = CopiesOf(SkillEffects);
  copy->SkillConditionList = CopiesOf(SkillConditionList);
  return copy;
}

engine::Shared<SkillLevel> Skill::GetSkillLevelData(int32_t level) const {
  if (level <= 0 || SkillLevelList.IsNoneOrEmpty()) return nullptr;
  const auto& rows = SkillLevelList.Items();
  // Matches the Level field, not the position. Without a match, level is compared with the number
  // of rows: for rows 1, 2 and 3, level 5 gives row 3, while for rows 1, 2 and 4, level 3 gives
  // nullptr. The result is the stored row, not a copy.
  const auto found = std::ranges::find(rows, level, [](const auto& row) { return row->Level; });
  if (found != rows.end()) return *found;
  return level > SkillLevelList.Count() ? rows.back() : nullptr;
}

engine::Shared<SkillEnhance> Skill::GetSkillEnhance(int32_t skillId) const {
  if (!SkillEnhances) return nullptr;
  for (const auto& enhance : SkillEnhances) {
    if (enhance->SkillEnhanceId == skillId) return enhance;
  }
  return nullptr;
}

engine::Shared<Skill> Skill::Copy() const {
  auto copy = std::make_shared<Skill>(*this);
  // The struct copy above still shares its rows with the original, so both lists are rebuilt. Each
  // level goes through SkillLevel::Copy, which also clears its charge ratios.
  copy->SkillLevelList = CopiesOf(SkillLevelList);
  copy->SkillEnhances = CopiesOf(SkillEnhances);
  return copy;
}

}  // namespace data
