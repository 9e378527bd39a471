/*
 * Defines the rows of the item, equipment, reward, currency and alchemy tables as plain structs
 * without methods. Each struct extends ZarnDataModel, and its FIELDS list takes in the base's
 * fields and then pairs the struct's own members with external names, which sometimes differ from
 * the member names. Rows refer to each other in two ways: a parent can hold its children in a
 * list, as Equipment does with its levels, or a row can carry a bare id such as RewardId, which
 * nothing in these structs resolves. A new member needs a FIELDS entry as well to take part in the
 * mapping.
 */
#pragma once

#include <string>

#include "data/tables/CharacterTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SkillTables.h"
#include "data/tables/ZarnDataModel.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/inventory/ItemEnums.h"
#include "net/protocol/inventory/SlotData.h"

namespace data {

ENUM(ItemItemClass, int32_t, Normal, Cash);
// Has the same names in the same order as ItemItemClass but is a type of its own, so a value added
// to one does not appear in the other.
ENUM(EquipmentEquipClass, int32_t, Normal, Cash);
// The values follow the order of the names: Head is 0, Weapon is 7 and Usable is 15. A name
// inserted in the middle shifts the ones after it, so stored numbers would change their meaning;
// append new names at the end.
ENUM(RewardSubGroup, int32_t, Head, UpperHead, LowerHead, Arm, UpperBody, LowerBody, Leg, Weapon,
     Accessory, Special, Back, Tail, Box, Gildo, Material, Usable);
ENUM(RewardType, int32_t, Normal, VIP);
// Numbering starts at 1, which makes KillCount 2. A ModeMapReward that was not filled in has a
// Condition of 0, which matches neither name.
ENUM(ModeMapRewardCondition, int32_t, Grade = 1, KillCount);
ENUM(MatchRewardParamType, int32_t, Grade, Equipment, Item);
// Craft is 0, so a recipe whose type was not filled in reads as Craft.
ENUM(AlchemyType, int32_t, Craft, Disenchant);

// A usable or collectable item.
struct Item : ZarnDataModel {
  std::string Name;
  net::ItemType Type = {};
  net::ItemRarity Rarity = {};
  ItemItemClass ItemClass = {};
  net::ItemSubType ItemSubType = {};
  float CooldownTime = 0;
  float DelayTime = 0;
  int32_t MaxStack = 0;
  std::string AssetPath;
  // An int8_t, while IsTrade and IsGift are bool, so it can hold values other than 0 and 1. Test
  // it against zero rather than comparing it with 1.
  int8_t IsUltimate = 0;
  std::string Description;
  std::string AcquireFrom;
  // Mapped to "buying_price", and SellPrice to "selling_price". Searching the data for the member
  // names does not find them.
  int32_t Price = 0;
  // An int8_t ends at 127, so a currency with id 128 could not be referred to from here. The pass
  // and login rows in ProgressionTables.h use int32_t for the same kind of id.
  int8_t CurrencyId = 0;
  // The initializer runs for each new record, so two items built separately do not start out with
  // one common list.
  engine::List<engine::Shared<ItemEffect>> Effects =
      engine::List<engine::Shared<ItemEffect>>::New();
  int32_t SendingFee = 0;
  // Zero is also the default, so a limit that was not filled in looks the same as a stored 0. The
  // same holds for MarketMinPrice.
  int32_t MarketMaxPrice = 0;
  int32_t MarketMinPrice = 0;
  bool IsTrade = false;
  int32_t SellPrice = 0;
  std::string Code;
  bool IsGift = false;
  // The quoted text is the name used outside C++, and the second argument is the member. Renaming
  // a member needs a change to the second argument alone; changing the text breaks the match with
  // existing data.
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("type", Type), AS("rarity", Rarity),
         AS("item_class", ItemClass), AS("sub_type", ItemSubType),
         AS("cooldown_time", CooldownTime), AS("delay_time", DelayTime), AS("max_stack", MaxStack),
         AS("asset_path", AssetPath), AS("is_ultimate", IsUltimate), AS("description", Description),
         AS("acquire_from", AcquireFrom), AS("buying_price", Price), AS("currency_id", CurrencyId),
         AS("item_effects", Effects), AS("sending_fee", SendingFee),
         AS("market_max_price", MarketMaxPrice), AS("market_min_price", MarketMinPrice),
         AS("is_trade", IsTrade), AS("selling_price", SellPrice), AS("code", Code),
         AS("is_gift", IsGift))
};

// The statistic bonuses of one equipment level.
struct EquipmentLevel : ZarnDataModel {
  // States the same link that Equipment::EquipmentLevels expresses by holding the row. Nothing
  // here keeps the two in step, so code that moves a level to another equipment has to update
  // both.
  int32_t EquipmentId = 0;
  int32_t Level = 0;
  std::string Description;
  // A whole number of at most 32767, unlike the other bonuses, which are floats. A larger sum
  // needs a wider type before the addition is stored.
  int16_t Hp = 0;
  float PhysicalAttack = 0;
  float PhysicalDefence = 0;
  float MagicAttack = 0;
  float MagicDefence = 0;
  float Penetration = 0;
  float CooldownTime = 0;
  float MoveSpeed = 0;
  float AttackSpeed = 0;
  float HpRegenRate = 0;
  float HpRegenDelay = 0;
  float HpRegenInterval = 0;
  float Dodge = 0;
  float CriticalRate = 0;
  float LifeSteal = 0;
  float Stamina = 0;
  float StaminaRegen = 0;
  // There is one value type for the whole row, so a level cannot mix different value types among
  // its bonuses.
  net::EquipmentAttributeValueType AttributeValueType = {};
  FIELDS(BASE(ZarnDataModel), AS("equipment_id", EquipmentId), AS("level", Level),
         AS("description", Description), AS("hp", Hp), AS("physical_attack", PhysicalAttack),
         AS("physical_defence", PhysicalDefence), AS("magic_attack", MagicAttack),
         AS("magic_defence", MagicDefence), AS("penetration", Penetration),
         AS("cooldown_time", CooldownTime), AS("move_speed", MoveSpeed),
         AS("attack_speed", AttackSpeed), AS("hp_regen_rate", HpRegenRate),
         AS("hp_regen_delay_time", HpRegenDelay), AS("hp_regen_interval_time", HpRegenInterval),
         AS("dodge", Dodge), AS("critical_rate", CriticalRate), AS("life_steal", LifeSteal),
         AS("stamina", Stamina), AS("stamina_regen", StaminaRegen),
         AS("attribute_value_type", AttributeValueType))
};

// A piece of equipment, card, fashion item, skin or other wearable object.
struct Equipment : ZarnDataModel {
  std::string Code;
  std::string Name;
  EquipmentEquipClass EquipClass = {};
  net::EquipmentType Type = {};
  net::EquipmentSubType SubType = {};
  int32_t MaxStack = 0;
  // Stored apart from CharacterClassId and not derived from it. Code that changes one has to set
  // the other itself.
  int8_t IsForOneClass = 0;
  int32_t CharacterClassId = 0;
  int32_t SubClass = 0;
  net::ItemRarity Rarity = {};
  std::string AssetPath;
  // Mapped to "prefab_asset_path", next to the separate "asset_path" of AssetPath. Swapping the
  // two members compiles, because both are strings.
  std::string TemplateAssetPath;
  std::string Description;
  std::string AcquireFrom;
  net::CharacterGender Gender = {};
  int32_t Price = 0;
  int32_t SellPrice = 0;
  int8_t CurrencyId = 0;
  // Holds the level rows themselves, so the bonuses of a level can be read without a lookup by
  // EquipmentId. The position in the list is not tied to EquipmentLevel::Level; compare the Level
  // field to find a given level.
  engine::List<engine::Shared<EquipmentLevel>> EquipmentLevels =
      engine::List<engine::Shared<EquipmentLevel>>::New();
  engine::List<engine::Shared<Skill>> Skills = engine::List<engine::Shared<Skill>>::New();
  int32_t SendingFee = 0;
  int32_t MarketMaxPrice = 0;
  int32_t MarketMinPrice = 0;
  bool IsTrade = false;
  bool IsGift = false;
  FIELDS(BASE(ZarnDataModel), AS("code", Code), AS("name", Name), AS("equip_class", EquipClass),
         AS("type", Type), AS("sub_type", SubType), AS("max_stack", MaxStack),
         AS("is_for_one_class", IsForOneClass), AS("character_class_id", CharacterClassId),
         AS("sub_class", SubClass), AS("rarity", Rarity), AS("asset_path", AssetPath),
         AS("prefab_asset_path", TemplateAssetPath), AS("description", Description),
         AS("acquire_from", AcquireFrom), AS("for_gender", Gender), AS("buying_price", Price),
         AS("selling_price", SellPrice), AS("currency_id", CurrencyId),
         AS("equipment_levels", EquipmentLevels), AS("skills", Skills),
         AS("sending_fee", SendingFee), AS("market_max_price", MarketMaxPrice),
         AS("market_min_price", MarketMinPrice), AS("is_trade", IsTrade), AS("is_gift", IsGift))
};

// One entry of a bundle's contents.
struct RewardDetail : ZarnDataModel {
  int32_t RewardId = 0;
  // What the entry gives is spread over three members: this kind, the text in RewardKey and the
  // number in RewardKeyValue. Read them together, since the number has no meaning without the
  // other two.
  RewardObject RewardObject = {};
  std::string RewardKey;
  int32_t RewardKeyValue = 0;
  int32_t RewardAmount = 0;
  float Chance = 0;
  FIELDS(BASE(ZarnDataModel), AS("reward_id", RewardId), AS("reward_object", RewardObject),
         AS("reward_key", RewardKey), AS("reward_key_value", RewardKeyValue),
         AS("reward_amount", RewardAmount), AS("chance", Chance))
};

// A group from which a box draws one item.
struct RewardItemGroup : ZarnDataModel {
  int32_t RewardId = 0;
  int32_t SlotNumber = 0;
  net::ItemGroupType ItemGroup = {};
  // The zero value is Head and there is no name for "none", so a group that was not filled in
  // cannot be told from a Head group.
  RewardSubGroup SubGroup = {};
  // Holds an ItemRarity despite its name, so it is not comparable with EquipmentLevel::Level.
  net::ItemRarity GroupLevel = {};
  // ValueFrom and ValueTo are independent columns and both default to 0. The struct does not order
  // them, so code that builds a row has to keep ValueFrom no greater than ValueTo.
  int32_t ValueFrom = 0;
  int32_t ValueTo = 0;
  std::string Description;
  float Chance = 0;
  float ElapseTime = 0;
  int32_t ReferenceKey = 0;
  FIELDS(BASE(ZarnDataModel), AS("reward_id", RewardId), AS("slot_number", SlotNumber),
         AS("item_group", ItemGroup), AS("sub_group", SubGroup), AS("group_level", GroupLevel),
         AS("value_from", ValueFrom), AS("value_to", ValueTo), AS("description", Description),
         AS("chance", Chance), AS("elapse_time", ElapseTime), AS("reference_key", ReferenceKey))
};

// A reward bundle: a box, chest or prize pack with its contents.
struct Reward : ZarnDataModel {
  std::string Name;
  std::string Description;
  RewardType Type = {};
  net::ItemRarity Rarity = {};
  float Chance = 0;
  int32_t RewardSlot = 0;
  int32_t MaxLimit = 0;
  bool IsActive = false;
  bool IsForceOpen = false;
  float CooldownTime = 0;
  float DelayTime = 0;
  std::string AssetPath;
  int32_t Exp = 0;
  // The contents come in two forms: entries listed here and groups to draw from in
  // RewardItemGroups. The struct does not make them exclusive, so code that shows or opens a
  // bundle has to handle both lists, including empty ones.
  engine::List<engine::Shared<RewardDetail>> RewardDetails =
      engine::List<engine::Shared<RewardDetail>>::New();
  engine::List<engine::Shared<RewardItemGroup>> RewardItemGroups =
      engine::List<engine::Shared<RewardItemGroup>>::New();
  int32_t SendingFee = 0;
  int32_t MarketMaxPrice = 0;
  int32_t MarketMinPrice = 0;
  bool IsTrade = false;
  int8_t CurrencyId = 0;
  int32_t MaxStack = 0;
  bool IsGift = false;
  FIELDS(BASE(ZarnDataModel), AS("name", Name), AS("description", Description), AS("type", Type),
         AS("rarity", Rarity), AS("chance", Chance), AS("reward_slot", RewardSlot),
         AS("max_limit", MaxLimit), AS("is_active", IsActive), AS("is_force_open", IsForceOpen),
         AS("cooldown_time", CooldownTime), AS("delay_time", DelayTime),
         AS("asset_path", AssetPath), AS("exp", Exp), AS("reward_details", RewardDetails),
         AS("reward_item_groups", RewardItemGroups), AS("sending_fee", SendingFee),
         AS("market_max_price", MarketMaxPrice), AS("market_min_price", MarketMinPrice),
         AS("is_trade", IsTrade), AS("currency_id", CurrencyId), AS("max_stack", MaxStack),
         AS("is_gift", IsGift))
};

// A reward tied to a mode and map.
struct ModeMapReward : ZarnDataModel {
  int32_t ModeMapId = 0;
  int32_t RewardId = 0;
  ModeMapRewardCondition Condition = {};
  // A float even when the condition is KillCount, so 5 kills are stored as 5.0. Whole numbers stay
  // exact in a float up to 16777216.
  float ConditionValue = 0;
  int8_t IsActive = 0;
  FIELDS(BASE(ZarnDataModel), AS("mode_map_id", ModeMapId), AS("reward_id", RewardId),
         AS("condition", Condition), AS("condition_value", ConditionValue),
         AS("is_active", IsActive))
};

// A reward earned in a finished match.
struct MatchReward : ZarnDataModel {
  // Tells which kind of thing ParamId refers to. The same number under Equipment and under Item
  // means two different rows, so a lookup has to compare both members.
  MatchRewardParamType ParamType = {};
  int32_t ParamId = 0;
  int32_t RewardId = 0;
  // Mapped to "xp" here, although Reward::Exp is mapped to "exp".
  int32_t Exp = 0;
  FIELDS(BASE(ZarnDataModel), AS("param_type", ParamType), AS("param_id", ParamId),
         AS("reward_id", RewardId), AS("xp", Exp))
};

// An in-game currency.
struct VirtualCurrency : ZarnDataModel {
  std::string Code;
  std::string Name;
  std::string Description;
  engine::List<engine::Shared<PackagePrice>> PackagePrices =
      engine::List<engine::Shared<PackagePrice>>::New();
  std::string AssetPath;
  FIELDS(BASE(ZarnDataModel), AS("code", Code), AS("name", Name), AS("description", Description),
         AS("package_prices", PackagePrices), AS("asset_path", AssetPath))
};

// A crafting or disenchanting recipe.
struct AlchemyMain : ZarnDataModel {
  AlchemyType AlchemyType = {};
  // Mapped to "object_type", with ItemId as "object_id". The two form a pair: ItemId is an id
  // among objects of this type and need not be the id of an Item row.
  MaterialType MaterialType = {};
  int32_t ItemId = 0;
  int32_t Quantity = 0;
  bool IsActive = false;
  FIELDS(BASE(ZarnDataModel), AS("alchemy_type", AlchemyType), AS("object_type", MaterialType),
         AS("object_id", ItemId), AS("quantity", Quantity), AS("is_active", IsActive))
};

// One material of a recipe.
struct AlchemyDetail : ZarnDataModel {
  // The link from a material to its recipe. AlchemyMain has no list of its materials, unlike
  // Reward with its details, so they are collected by matching this id.
  int32_t AlchemyId = 0;
  MaterialType MaterialType = {};
  int32_t ItemId = 0;
  int32_t Quantity = 0;
  bool IsExpenses = false;
  FIELDS(BASE(ZarnDataModel), AS("alchemy_id", AlchemyId), AS("object_type", MaterialType),
         AS("object_id", ItemId), AS("quantity", Quantity), AS("is_expenses", IsExpenses))
};

}  // namespace data
