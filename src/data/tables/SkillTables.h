/*
 * Describes skills, their levels, the status effects they apply and the skill tree that unlocks
 * them. A Skill holds its SkillLevel rows, and each level holds its SkillEffect and SkillCondition
 * rows, so a caller goes from skill to level to effect. Lookups return the shared stored rows; to
 * change one, call Skill::Copy first and look up the level in the copy. Most members are columns
 * tied to names by FIELDS, but the charge members of SkillLevel and the dictionary of SkillTree
 * are left out of it and are set by other code.
 */
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "data/tables/ZarnDataModel.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/appearance/ClassType.h"
#include "net/protocol/map/AreaEffectRecords.h"

namespace data {

// The numbers are sums of bits: Self 1, Ally 2, Enemy 4, Allies 8 and Enemies 16. SelfEnemyAllies
// is 1 + 4 + 8 = 13, and All is 1 + 8 + 16 = 25. The explicit values skip sums that have no name,
// so keep them when adding one. The {} default is 0, which has no bit set and matches none of the
// names.
ENUM(TargetType, int32_t, Self = 1, Ally, SelfAlly, Enemy, SelfEnemy, AllyEnemy, SelfAllyEnemy,
     Allies, SelfAllies, EnemyAllies = 12, SelfEnemyAllies, Enemies = 16, SelfEnemies, AllyEnemies,
     SelfAllyEnemies, AlliesEnemies = 24, All);
ENUM(RefAttribute, int32_t, None, DamageCause, MaxHP, SummonCount, MaxSummon, Caster, Target,
     Position, Item, ItemCount, Money, MoneyCount, Material, Equipment, SkillEnhance, Freeze, Curse,
     Poison, Blind, Petrify, Bleeding, Sleep, Slow, Stun, Silence, Burn, Immovable, Heal, Damage,
     Buff, Debuff, PhysicalProjectile, MagicalProjectile, PVP, PVE, EnemiesSurrounding,
     AlliesSurrounding, PoisonSurrounding, Invisibility, SkillStack, AfterUseSkill,
     EveryHPLossFromMaxHP, Single, AreaOfEffect, CurrentHP);
// None stands last, with the value 13, so a SkillCondition built with {} has the type Hp and not
// None. Code that wants no condition has to set None itself.
ENUM(SkillConditionType, int32_t, Hp, AssistantQTY, Distance, LairDistance, Idle, Invisibility,
     KillPVP, KillPVE, Revive, ReviveAlly, InHidingArea, OffHidingArea, ReceiveDamage, None);
ENUM(SkillType, int32_t, Active, Passive, Offensive, Buff, Debuff, Aura, PassiveAura);
ENUM(AutoTargetType, int32_t, nonTarget, autoTarget);
ENUM(RangeType, int32_t, Melee, Range);
ENUM(AreaType, int32_t, Single, Linear, Cone, Circle);
ENUM(DamageType, int32_t, Physical, Magical);
ENUM(OriginType, int32_t, Caster, Target, Ground);
ENUM(ButtonActivationType, int32_t, None, Normal, Instant, Target, Click, Repeat, Charge, Toggle);
// Each value is a separate power of two, with Skill taking 2 after Hit, so several could be
// combined in one integer. The {} default of 0 is none of them.
ENUM(EffectCancelType, int32_t, Hit = 1, Skill, UseSkill = 4, Item = 8, Move = 16);
ENUM(EffectType, int32_t, None, Buff, Debuff, Charge, Summon, Enhance, DepartmentBuff);
ENUM(EffectGroup, int32_t, None, Freeze, Curse, Poison, Blind, Petrify, Bleeding, Sleep, Slow,
     Steal, Potion, Food, Stun, Silence, Burn, MSPD, Blessing, Concentration, Flinch, AuraOfGreed,
     Invisibility, Provoke, Duel, Passive, SkillReset, FeignDeath, DeptNovice, DeptChivalry,
     DeptAccuracy, DeptDeception, DeptDevotion, DeptWizardry, DeptCommerce, BossAura1, BossAura2,
     BossAura3, BossAura4, BossAura5, BossAura6, BossAura7);
// Some names recur in other enums under other numbers: Stun is 3 here, 12 in EffectGroup and 23 in
// RefAttribute. A raw integer therefore has to be converted with the enum of its own field.
ENUM(EffectKey, int32_t, None, HP, MaxHp, Stun, Petrify, PATK, MATK, PDEF, MDEF, FieldOfView, MSPD,
     ASPD, Silence, Cooldown, HitCount, ProjectileCount, HPRegen, EXP, CritRate, Dodge, Relocate,
     WindDamage, FireDamage, WaterDamage, EarthDamage, PhysicalDamageReceived,
     MagicalDamageReceived, Distance, RandomDistance, Knockback, Disarm, EquipmentPhysicalAttack,
     EquipmentMagicalAttack, EquipmentPhysicalDefence, EquipmentMagicalDefence, Summon, Steal,
     AttackRange, Invisibility, RevealInvisibility, RevealChest, CancelStatus, MoveRegeneration,
     InCurrency, OutCurrency, KnockDown, Resurrection, Penetration, LifeSteal, SkillReset, Drag,
     PATKMultiplier, MATKMultiplier, Reload, Immunity, DamageReceiver, Untargetable, InstantDeath,
     CastTime, DelayTime, DropRate, DropMultiple, ItemMaxStack, Blind, Overcharge, Discount,
     Provoke, Random, SkillCooldown, Skill, PremiumTradePost, MegaPhone, HitRate);
ENUM(EffectStackType, int32_t, None, Refresh, Max, Stack);
ENUM(SkillTreeConditionType, int32_t, AccoutId, SkillId);
// And is 0, so a SkillTree whose operation is never set uses And.
ENUM(SkillOperationType, int32_t, And, Or);

// One status effect that a skill level applies.
struct SkillEffect : ZarnDataModel {
  int32_t Level = 0;
  // Refers by number to the Effect that gives the kind, group and stacking of this status effect,
  // while this row supplies its strength and timing.
  int32_t EffectId = 0;
  // SkillLevel has a Duration and a DelayTime too. GetStatusValue reads those of the level, so a
  // "{duration}" placeholder does not show the value stored here.
  float Duration = 0;
  float Chance = 0;
  float EffectValue = 0;
  float RefreshTime = 0;
  float DelayTime = 0;
  TargetType Target = {};
  RefAttribute RefAttribute = {};
  float RefValue = 0;
  int32_t ParentEffectId = 0;
  net::EffectValueType EffectValueType = {};
  // ItemEffect, MonsterRewardEffect and CharacterDepartmentEffect take in this list through
  // BASE(SkillEffect), so a column added or renamed here changes those three as well.
  FIELDS(BASE(ZarnDataModel), AS("level", Level), AS("effect_id", EffectId),
         AS("duration", Duration), AS("chance", Chance), AS("effect_value", EffectValue),
         AS("refresh_time", RefreshTime), AS("delay_time", DelayTime), AS("target", Target),
         AS("ref_attribute", RefAttribute), AS("ref_value", RefValue),
         AS("parent_effect_id", ParentEffectId), AS("effect_value_type", EffectValueType))
};

// A condition on the caster or the situation.
struct SkillCondition : ZarnDataModel {
  SkillConditionType ConditionType = {};
  // The unit of both bounds depends on ConditionType: a Distance condition measures something
  // other than an Hp condition, so the numbers mean nothing without the type.
  float MinValue = 0;
  float MaxValue = 0;
  float RefreshTime = 0;
  float Chance = 0;
  FIELDS(BASE(ZarnDataModel), AS("condition", ConditionType), AS("min", MinValue),
         AS("max", MaxValue), AS("refresh_time", RefreshTime), AS("chance", Chance))
};

// One level of a skill.
struct SkillLevel : ZarnDataModel {
  int32_t SkillId = 0;
  int32_t Level = 0;
  float CooldownTime = 0;
  float IntervalCooldownTime = 0;
  float CastTime = 0;
  float DelayTime = 0;
  float Duration = 0;
  float AreaRadius = 0;
  float AreaDistance = 0;
  // The MaxCharge, ChargeDuration and ChargeRatio members of this struct are not in FIELDS. They
  // stay 0 after loading, and values set on a row exist only in that object and its copies.
  float AreaDistanceMaxCharge = 0;
  float AreaDistanceChargeDuration = 0;
  // Copy() sets this ratio and the two attack ratios back to 0 but keeps the maximum and duration
  // members. Code that copies an enhanced level must therefore work out the ratios again.
  float AreaDistanceChargeRatio = 0;
  float AreaAngle = 0;
  float AreaWidth = 0;
  float AreaHeight = 0;
  float AreaHeightMaxCharge = 0;
  float BaseAttack = 0;
  float PhysicalAttackMultiplier = 0;
  float MagicAttackMultiplier = 0;
  int32_t PhysicalAttack = 0;
  int32_t PhysicalAttackMaxCharge = 0;
  float PhysicalAttackChargeDuration = 0;
  float PhysicalAttackChargeRatio = 0;
  int32_t PhysicalDefence = 0;
  int32_t MagicAttack = 0;
  int32_t MagicAttackMaxCharge = 0;
  float MagicAttackMaxChargeDuration = 0;
  float MagicAttackChargeRatio = 0;
  int32_t MagicDefence = 0;
  int32_t TrueDamage = 0;
  float AttackSpeed = 0;
  // The list holds shared pointers, so changing an effect through a plain struct copy would also
  // change the stored row. Copy() replaces the list with new rows to prevent that.
  engine::List<engine::Shared<SkillEffect>> SkillEffects =
      engine::List<engine::Shared<SkillEffect>>::New();
  int32_t ProjectileCount = 0;
  int32_t HitCount = 0;
  // Both the column and the placeholder are called ammo_charge, so a description has to use
  // "{ammo_charge}"; "{charge}" would give 0.
  int32_t Charge = 0;
  int32_t SkillPoint = 0;
  std::string FullDescription;
  std::string UpgradeDescription;
  float AnimationSpeed = 0;
  engine::List<engine::Shared<SkillCondition>> SkillConditionList =
      engine::List<engine::Shared<SkillCondition>>::New();
  // This list and the table in GetStatusValue are kept separately. A numeric column added here can
  // be loaded at once, but it works as a placeholder only after it gets an entry there too.
  FIELDS(BASE(ZarnDataModel), AS("skill_id", SkillId), AS("level", Level),
         AS("cooldown_time", CooldownTime), AS("interval_cooldown_time", IntervalCooldownTime),
         AS("cast_time", CastTime), AS("delay_time", DelayTime), AS("duration", Duration),
         AS("area_radius", AreaRadius), AS("area_distance", AreaDistance),
         AS("area_angle", AreaAngle), AS("area_width", AreaWidth), AS("area_height", AreaHeight),
         AS("base_attack", BaseAttack), AS("physical_attack_multiplier", PhysicalAttackMultiplier),
         AS("magic_attack_multiplier", MagicAttackMultiplier),
         AS("physical_attack", PhysicalAttack), AS("physical_defence", PhysicalDefence),
         AS("magic_attack", MagicAttack), AS("magic_defence", MagicDefence),
         AS("true_damage", TrueDamage), AS("attack_speed", AttackSpeed),
         AS("skill_effects", SkillEffects), AS("projectile_count", ProjectileCount),
         AS("hit_count", HitCount), AS("ammo_charge", Charge), AS("skill_point", SkillPoint),
         AS("full_description", FullDescription), AS("upgrade_description", UpgradeDescription),
         AS("animation_speed", AnimationSpeed), AS("skill_level_conditions", SkillConditionList))

  // The number for a placeholder in a description, such as "{Cooldown_Time}". 0 for an unknown
  // placeholder.
  float GetStatusValue(std::string_view status) const;
  // Copies the contained rows as well, and resets the charge ratios to 0, because enhancements set
  // them again.
  engine::Shared<SkillLevel> Copy() const;
};

// A link that lets one skill enhance another.
struct SkillEnhance : ZarnDataModel {
  int32_t SkillId = 0;
  // The id that Skill::GetSkillEnhance compares with its argument. SkillId plays no part in that
  // search.
  int32_t SkillEnhanceId = 0;
  std::string AssetPath;
  FIELDS(BASE(ZarnDataModel), AS("skill_id", SkillId), AS("skill_enhance_id", SkillEnhanceId),
         AS("asset_path", AssetPath))
};

// One skill of a class, a monster or an item.
struct Skill : ZarnDataModel {
  std::string Code;
  std::string Name;
  std::string Description;
  SkillType Type = {};
  net::ClassType JobClass = {};
  AutoTargetType AutoTargetType = {};
  RangeType RangeType = {};
  TargetType TargetType = {};
  AreaType AreaType = {};
  DamageType DamageType = {};
  OriginType OriginType = {};
  bool IsUltimate = false;
  bool IsAutoCast = false;
  // SkillLevel has its own HitCount, and "{hit_count}" in a description shows that one, not this.
  int32_t HitCount = 0;
  float HitDelay = 0;
  std::string AssetPath;
  int32_t StartLevel = 0;
  int32_t ForceLevel = 0;
  bool IsNormalAttack = false;
  bool CanAttackWard = false;
  bool IsNoDamage = false;
  int32_t RefValue = 0;
  // GetSkillLevelData expects these rows in ascending order and numbered from 1 without gaps. Its
  // fallback compares the wanted level with the row count and then takes the last entry, whatever
  // Level that entry has.
  engine::List<engine::Shared<SkillLevel>> SkillLevelList =
      engine::List<engine::Shared<SkillLevel>>::New();
  int32_t Sequence = 0;
  int32_t ComboSequence = 0;
  ButtonActivationType ActivateType = {};
  float DurationTime = 0;
  engine::List<engine::Shared<SkillEnhance>> SkillEnhances =
      engine::List<engine::Shared<SkillEnhance>>::New();
  FIELDS(BASE(ZarnDataModel), AS("code", Code), AS("name", Name), AS("description", Description),
         AS("type", Type), AS("job_class", JobClass), AS("auto_target_type", AutoTargetType),
         AS("range_type", RangeType), AS("target_type", TargetType), AS("area_type", AreaType),
         AS("damage_type", DamageType), AS("origin_type", OriginType),
         AS("is_ultimate", IsUltimate), AS("is_auto_cast", IsAutoCast), AS("hit_count", HitCount),
         AS("hit_delay", HitDelay), AS("asset_path", AssetPath), AS("start_level", StartLevel),
         AS("force_level", ForceLevel), AS("is_normal_attack", IsNormalAttack),
         AS("can_attack_ward", CanAttackWard), AS("is_no_damage", IsNoDamage),
         AS("ref_value", RefValue), AS("skill_levels", SkillLevelList), AS("sequence", Sequence),
         AS("combo_sequence", ComboSequence), AS("activate_type", ActivateType),
         AS("duration_time", DurationTime), AS("skill_enhances", SkillEnhances))

  // For a level above the highest row, returns the last row. For a missing level in between,
  // returns none.
  engine::Shared<SkillLevel> GetSkillLevelData(int32_t level) const;
  // Returns the first link whose SkillEnhanceId equals skillId, so a later duplicate is ignored.
  // The result is none if no link matches or if there is no list.
  engine::Shared<SkillEnhance> GetSkillEnhance(int32_t skillId) const;
  // Repeats the search on each call. Code that also needs the link should call GetSkillEnhance
  // once and test the result.
  bool CanEnhance(int32_t skillId) const { return GetSkillEnhance(skillId) != nullptr; }
  // Copies the skill and its levels, so that enhancements can change them. The stored rows must
  // never change.
  engine::Shared<Skill> Copy() const;
};

// A rule that ends a running status effect of the owning Effect.
struct EffectCancel : ZarnDataModel {
  std::string Name;
  EffectCancelType CancelType = {};
  int32_t CancelTypeId = 0;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("type", CancelType), AS("type_id", CancelTypeId))
};

// A status effect kind.
struct Effect : ZarnDataModel {
  std::string Name;
  std::string Description;
  EffectType Type = {};
  EffectGroup Group = {};
  EffectKey Key = {};
  EffectStackType StackType = {};
  engine::List<engine::Shared<EffectCancel>> EffectCancels =
      engine::List<engine::Shared<EffectCancel>>::New();
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description), AS("type", Type),
         AS("group", Group), AS("effect_key", Key), AS("stack_type", StackType),
         AS("effect_cancels", EffectCancels))
};

// The effect that a usable item applies.
struct ItemEffect : SkillEffect {
  int32_t ItemId = 0;
  // Unlike the lists, this pointer starts out null, so check it before use. The inherited EffectId
  // is a separate column, and nothing in the struct keeps the two in step.
  engine::Shared<Effect> Effect;
  FIELDS(BASE(SkillEffect), AS("item_id", ItemId), AS("effect", Effect))
};

// An effect granted for killing a monster.
struct MonsterRewardEffect : SkillEffect {
  int32_t MonsterId = 0;
  FIELDS(BASE(SkillEffect), AS("monster_id", MonsterId))
};

// An effect granted by a student department to its party.
struct CharacterDepartmentEffect : SkillEffect {
  int32_t DepartmentId = 0;
  FIELDS(BASE(SkillEffect), AS("department_id", DepartmentId))
};

// One skill that a monster may use in that state.
struct MonsterSkill : ZarnDataModel {
  int32_t SkillLevelId = 0;
  float Chance = 0;
  // CastTime and Delay are stored apart from the members of the same purpose in SkillLevel, so
  // changing a level in the list below leaves them as they are.
  float CastTime = 0;
  float Delay = 0;
  // The column is called skill_level in the singular but holds a list, so expect zero, one or
  // several levels. The same goes for skill_condition.
  engine::List<engine::Shared<SkillLevel>> SkillLevels =
      engine::List<engine::Shared<SkillLevel>>::New();
  engine::List<engine::Shared<SkillCondition>> SkillConditions =
      engine::List<engine::Shared<SkillCondition>>::New();
  FIELDS(BASE(ZarnDataModel), AS("skill_level_id", SkillLevelId), AS("chance", Chance),
         AS("cast_time", CastTime), AS("delay_time", Delay), AS("skill_level", SkillLevels),
         AS("skill_condition", SkillConditions))
};

// One unlock condition of a skill-tree node.
struct SkillTreeCondition : ZarnDataModel {
  int32_t SkillTreeId = 0;
  // The skill level that this condition guards, which serves as the key in SkillTreeConditionDict.
  // Within this struct the name SkillLevel means this number and not the row type.
  int32_t SkillLevel = 0;
  SkillTreeConditionType Condition = {};
  // What this number and ConditionSubValue stand for depends on Condition, so check the type
  // before reading either.
  int32_t ConditionValue = 0;
  int32_t ConditionSubValue = 0;
  FIELDS(BASE(ZarnDataModel), AS("skill_tree_id", SkillTreeId), AS("skill_level", SkillLevel),
         AS("condition", Condition), AS("condition_value", ConditionValue),
         AS("condition_sub_value", ConditionSubValue))
};

// One node of a class's skill tree in the classroom.
struct SkillTree : ZarnDataModel {
  int32_t Sequence = 0;
  int32_t SkillId = 0;
  std::string Description;
  float CoordinateX = 0;
  float CoordinateY = 0;
  SkillOperationType SkillOperation = {};
  // The flat list as loaded, with the conditions of all levels mixed. Conditions with SkillLevel
  // 1, 1 and 3 belong under two keys of the dictionary: two entries under 1 and one under 3.
  engine::List<engine::Shared<SkillTreeCondition>> SkillTreeConditionList =
      engine::List<engine::Shared<SkillTreeCondition>>::New();
  // The key is the level that the conditions unlock. The classroom fills it when it loads the
  // trees.
  std::map<int32_t, std::vector<engine::Shared<SkillTreeCondition>>> SkillTreeConditionDict;
  // SkillTreeConditionDict is not a column, so it is empty after loading. Look levels up in it
  // with find(), because operator[] would add an empty entry for a level that has no conditions.
  FIELDS(BASE(ZarnDataModel), AS("sequence", Sequence), AS("skill_id", SkillId),
         AS("description", Description), AS("coordinate_x", CoordinateX),
         AS("coordinate_y", CoordinateY), AS("skill_operation", SkillOperation),
         AS("skill_tree_conditions", SkillTreeConditionList))
};

// One step of a subclass's quick-upgrade path.
struct SkillUpgrade : ZarnDataModel {
  // Rows with the same SubClassId form one path, and Step gives the place within it. The struct
  // does not enforce an order, so a reader should sort by Step before applying the path.
  int32_t SubClassId = 0;
  int32_t Step = 0;
  int32_t SkillId = 0;
  // A plain level number, like the field of that name in SkillTreeCondition. To get the row, pass
  // it to GetSkillLevelData of the skill that SkillId names.
  int32_t SkillLevel = 0;
  FIELDS(BASE(ZarnDataModel), AS("sub_class_id", SubClassId), AS("step", Step),
         AS("skill_id", SkillId), AS("skill_level", SkillLevel))
};

}  // namespace data
