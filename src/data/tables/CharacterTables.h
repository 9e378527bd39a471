/*
 * Defines the rows of the character, monster, levelling and colour tables, which the database
 * system fills from table text. In each row, FIELDS ties the keys of the text to members, and the
 * base row adds the Id by which rows are looked up. Some rows contain lists of other rows, so one
 * class or monster brings its skills along. Loaded rows are shared by all callers, so they must be
 * treated as read-only. Their initial values matter too, because a lookup that finds nothing
 * returns a new row with just these values.
 */
#pragma once

#include <string>

#include "data/tables/SkillTables.h"
#include "data/tables/ZarnDataModel.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace data {

// The values count from 0 in the order written, so a new name belongs at the end, or the numbers
// after it shift. This holds for the other enums here too, except that two of them start at 1.
ENUM(CharacterRace, int32_t, Human, Demon, Insect, Beast, Undead, Other);
ENUM(CharacterMonsterState, int32_t, Idle, Moving, Chase, Attack, Walk, Static);
ENUM(CharacterMonsterType, int32_t, General, MiniBoss, Boss, Ward);
ENUM(CharacterMonsterSize, int32_t, Small, Medium, Large);
// Names that also occur in other enums have other numbers there: Undead is 9 here but 4 in
// CharacterRace. Compare such values by name, not by number.
ENUM(CharacterMonsterElement, int32_t, Neutral, Fire, Water, Wind, Earth, Poison, Holy, Shadow,
     Ghost, Undead);
ENUM(CharacterMonsterAggressiveType, int32_t, Passive, Aggressive, Static);
// Because this starts at 1, the initial value 0 of a row has no name and can be told from a real
// rarity. MiniBoss and Boss are 4 and 5 here, but 1 and 2 in CharacterMonsterType.
ENUM(CharacterMonsterRarity, int32_t, Low = 1, Medium, High, MiniBoss, Boss);
ENUM(RewardObject, int32_t, Item, Equipment, VirtualCurrency, Reward, RewardCurrency, Achievement,
     AccountEXP, SchoolPassEXP, ObjectColor);
ENUM(ShareGamePointGroup, int32_t, ActivityXP);
ENUM(ShareGamePointType, int32_t, XP);
// These numbers do not match RewardObject: Item is 1 here and 0 there, and ObjectColor is 4 here
// and 8 there. A cast between the two would therefore give another kind.
ENUM(MaterialType, int32_t, Item = 1, Equipment, VirtualCurrency, ObjectColor, Reward, None);

// A subclass (specialisation) of a class.
struct CharacterSubClass : ZarnDataModel {
  // The subclass names its class by id, although the class row also contains its subclasses as a
  // list. Nothing here checks that the two agree.
  int32_t CharacterClassId = 0;
  int32_t SubClassNumber = 0;
  std::string Name;
  std::string Description;
  std::string AssetPath;
  // The list starts empty rather than as none, so a newly created row can be walked like a loaded
  // one. The other lists in these rows start the same way.
  engine::List<engine::Shared<SkillUpgrade>> SkillUpgradeList =
      engine::List<engine::Shared<SkillUpgrade>>::New();
  FIELDS(BASE(ZarnDataModel), AS("character_class_id", CharacterClassId),
         AS("sub_class_number", SubClassNumber), AS("name", Name), AS("description", Description),
         AS("asset_path", AssetPath), AS("skill_upgrades", SkillUpgradeList))
};

// A player class.
struct CharacterClass : ZarnDataModel {
  std::string Name;
  std::string Description;
  int32_t DepartmentId = 0;
  // The slot limits are 8-bit numbers, so none can exceed 127. MaxHp below has 16 bits and ends at
  // 32767, whereas the Hp of a monster has 32 bits.
  int8_t MaxInventorySlot = 0;
  int8_t MaxBackpackSlot = 0;
  int8_t MaxCartSlot = 0;
  int16_t MaxHp = 0;
  float OverDistance = 0;
  std::string AssetPath;
  engine::List<engine::Shared<Skill>> SkillList = engine::List<engine::Shared<Skill>>::New();
  // The subclass has to be declared above this class, since the list names it as its element type.
  engine::List<engine::Shared<CharacterSubClass>> CharacterSubclassList =
      engine::List<engine::Shared<CharacterSubClass>>::New();
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description),
         AS("department_id", DepartmentId), AS("max_inventory_slot", MaxInventorySlot),
         AS("max_backpack_slot", MaxBackpackSlot), AS("max_cart_slot", MaxCartSlot),
         AS("max_hp", MaxHp), AS("over_distance", OverDistance), AS("asset_path", AssetPath),
         AS("skill", SkillList), AS("character_subclass", CharacterSubclassList))
};

// A playable character of a class.
struct Character : ZarnDataModel {
  int32_t CharacterClassId = 0;
  std::string Description;
  // The initial value 0 is Human, so a row created for an unknown id looks human. Check the Id
  // before relying on the race.
  CharacterRace Race = {};
  net::CharacterGender Gender = {};
  std::string AssetPath;
  FIELDS(BASE(ZarnDataModel), AS("character_class_id", CharacterClassId),
         AS("description", Description), AS("race", Race), AS("gender", Gender),
         AS("asset_path", AssetPath))
};

// The effects of a department apply to the whole party.
struct CharacterDepartment : ZarnDataModel {
  std::string Name;
  std::string Description;
  engine::List<engine::Shared<CharacterDepartmentEffect>> DepartmentEffectList =
      engine::List<engine::Shared<CharacterDepartmentEffect>>::New();
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description),
         AS("character_department_effects", DepartmentEffectList))
};

// A pair of class and class weapon.
struct ClassEquipment : ZarnDataModel {
  // The row has an Id of its own, so a lookup by id does not find the weapon of a class. Search
  // the rows for this class id instead, and note that FindRowWhere stops at the first match.
  int32_t CharacterClassId = 0;
  int32_t EquipmentId = 0;
  FIELDS(BASE(ZarnDataModel), AS("character_class_id", CharacterClassId),
         AS("equipment_id", EquipmentId))
};

// The skills that a monster may use in one behaviour state.
struct MonsterState : ZarnDataModel {
  // The state is read from the key "name", so a text that renames this key would leave the state
  // at 0, which is Idle.
  CharacterMonsterState StateType = {};
  engine::List<engine::Shared<MonsterSkill>> MonsterSkills =
      engine::List<engine::Shared<MonsterSkill>>::New();
  FIELDS(BASE(ZarnDataModel), AS("name", StateType), AS("monster_skills", MonsterSkills))
};

// A monster kind with its statistics.
struct CharacterMonster : ZarnDataModel {
  int32_t CharacterId = 0;
  std::string Name;
  std::string Description;
  CharacterMonsterType Type = {};
  int32_t Level = 0;
  CharacterMonsterSize Size = {};
  CharacterMonsterElement Element = {};
  CharacterMonsterAggressiveType AggressiveType = {};
  // This is a number and not a bool, unlike the IsActive flags of the colour rows.
  int8_t IsSteal = 0;
  CharacterMonsterRarity Rarity = {};
  int32_t Hp = 0;
  int32_t HpRegenRate = 0;
  // The keys of the delay and the interval end in "_time", which the members leave out.
  float HpRegenDelay = 0;
  float HpRegenInterval = 0;
  int32_t PhysicalAttack = 0;
  int32_t PhysicalDefence = 0;
  int32_t MagicAttack = 0;
  int32_t MagicDefence = 0;
  int32_t Penetration = 0;
  float CooldownTime = 0;
  float MoveSpeed = 0;
  float AttackSpeed = 0;
  float Dodge = 0;
  float CriticalRate = 0;
  float LifeSteal = 0;
  float AttackRange = 0;
  float SightRange = 0;
  int32_t Exp = 0;
  int32_t AssistExp = 0;
  std::string AssetPath;
  engine::List<engine::Shared<MonsterState>> MonsterStates =
      engine::List<engine::Shared<MonsterState>>::New();
  FIELDS(BASE(ZarnDataModel), AS("character_id", CharacterId), AS("name", Name),
         AS("description", Description), AS("type", Type), AS("level", Level), AS("size", Size),
         AS("element", Element), AS("aggressive_type", AggressiveType), AS("is_steal", IsSteal),
         AS("rarity", Rarity), AS("hp", Hp), AS("hp_regen_rate", HpRegenRate),
         AS("hp_regen_delay_time", HpRegenDelay), AS("hp_regen_interval_time", HpRegenInterval),
         AS("physical_attack", PhysicalAttack), AS("physical_defence", PhysicalDefence),
         AS("magic_attack", MagicAttack), AS("magic_defence", MagicDefence),
         AS("penetration", Penetration), AS("cooldown_time", CooldownTime),
         AS("move_speed", MoveSpeed), AS("attack_speed", AttackSpeed), AS("dodge", Dodge),
         AS("critical_rate", CriticalRate), AS("life_steal", LifeSteal),
         AS("attack_range", AttackRange), AS("sight_range", SightRange), AS("exp", Exp),
         AS("assist_exp", AssistExp), AS("asset_path", AssetPath),
         AS("monster_states", MonsterStates))
};

// One possible drop of a monster.
struct MonsterReward : ZarnDataModel {
  int32_t MonsterId = 0;
  RewardObject RewardObject = {};
  int32_t RewardId = 0;
  // An amount has 16 bits, so one row can give at most 32767.
  int16_t Amount = 0;
  float Chance = 0;
  FIELDS(BASE(ZarnDataModel), AS("monster_id", MonsterId), AS("reward_object", RewardObject),
         AS("reward_id", RewardId), AS("amount", Amount), AS("chance", Chance))
};

// One level of a character within a match.
struct LevelUp : ZarnDataModel {
  int32_t Level = 0;
  // Exp and ExpDif are both read from the text, and neither is computed from the other here. A
  // change to one level in the table therefore has to keep both in step.
  int32_t Exp = 0;
  int32_t ExpDif = 0;
  std::string Description;
  // This is filled from the key "reward_exp", which does not mention kills.
  int32_t KillRewardExp = 0;
  FIELDS(BASE(ZarnDataModel), AS("level", Level), AS("exp", Exp), AS("exp_diff", ExpDif),
         AS("description", Description), AS("reward_exp", KillRewardExp))
};

// One account level.
struct AccountProgression : ZarnDataModel {
  int32_t Level = 0;
  // As with the match levels, Xp and XpDiff are separate columns that the table itself must keep
  // consistent.
  int32_t Xp = 0;
  int32_t XpDiff = 0;
  int32_t SkillPoint = 0;
  std::string Description;
  FIELDS(BASE(ZarnDataModel), AS("level", Level), AS("xp", Xp), AS("xp_diff", XpDiff),
         AS("skill_point", SkillPoint), AS("description", Description))
};

// How experience from a kill is split among the receivers.
struct ShareGamePoint : ZarnDataModel {
  ShareGamePointGroup Group = {};
  ShareGamePointType PointType = {};
  // GetShare does not look at this column, so the caller has to pick the row with the right number
  // of participants first.
  int32_t Participant = 0;
  int32_t Player1 = 0;
  int32_t Player2 = 0;
  int32_t Player3 = 0;
  int32_t Player4 = 0;
  FIELDS(BASE(ZarnDataModel), AS("group", Group), AS("point_type", PointType),
         AS("participant", Participant), AS("player_1", Player1), AS("player_2", Player2),
         AS("player_3", Player3), AS("player_4", Player4))

  // The share of the party member at this index. Indexes beyond the columns get the last one.
  int32_t GetShare(int32_t index) const {
    // The index counts from 0 but the columns from 1: index 2 gives Player3, and both 3 and 7 give
    // Player4. A negative index also ends at Player4.
    return index == 0 ? Player1 : index == 1 ? Player2 : index == 2 ? Player3 : Player4;
  }
};

// A colour variant of a customisable object (uniform or hair style).
struct ObjectColor : ZarnDataModel {
  // This is read from the key "object_type". Its initial value 0 is none of the named kinds, and
  // differs from None, which is 6.
  MaterialType MaterialType = {};
  int32_t ObjectId = 0;
  int32_t ColorId = 0;
  std::string AssetPath;
  bool IsActive = false;
  std::string Description;
  FIELDS(BASE(ZarnDataModel), AS("object_type", MaterialType), AS("object_id", ObjectId),
         AS("color_id", ColorId), AS("asset_path", AssetPath), AS("is_active", IsActive),
         AS("Description", Description))
};

// A named colour with its code, which is kept as plain text and neither parsed nor checked here. A
// row created for an unknown id has an empty code and is inactive.
struct ColorPalette : ZarnDataModel {
  std::string Code;
  std::string Name;
  bool IsActive = false;
  FIELDS(BASE(ZarnDataModel), AS("color_code", Code), AS("color_name", Name),
         AS("is_active", IsActive))
};

}  // namespace data
