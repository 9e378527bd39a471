/*
 * Copies one table row into a MarketplaceItem, with a DescribeItem overload for each kind of row.
 * The overloads share template helpers, of which TakeGoods builds on TakeNames and TakeTrade.
 * General fields are copied first and some are then replaced, so the order of the steps matters.
 * Fields that an overload doesn't set keep what the caller's record held before.
 */
#include "battle/actors/inventory/ItemRecords.h"

#include "battle/actors/inventory/InventoryHelper.h"

namespace battle {
namespace {

template <class Row>
void TakeNames(const Row& row, net::MarketplaceItem& item) {
  item.Id = row.Id;
  item.Name = row.Name;
  // Both texts start out equal, but Info may be replaced later while Description keeps the row's
  // own text.
  item.Info = item.Description = row.Description;
  item.AssetPath = row.AssetPath;
}

template <class Row>
void TakeTrade(const Row& row, net::MarketplaceItem& item) {
  item.BattlePoint = int32_t(row.Rarity);
  item.SendingFee = row.SendingFee;
  item.IsGift = row.IsGift;
  item.MarketMaxPrice = row.MarketMaxPrice;
  item.MarketMinPrice = row.MarketMinPrice;
  item.IsTrade = row.IsTrade;
}

template <class Row>
void TakeGoods(const Row& row, net::MarketplaceItem& item) {
  TakeNames(row, item);
  TakeTrade(row, item);
  item.AcquireFrom = row.AcquireFrom;
  item.MaxStack = row.MaxStack;
  item.Price = row.Price;
  item.SellPrice = row.SellPrice;
  item.CurrencyId = row.CurrencyId;
  item.Rarity = row.Rarity;
}

// Replaces the Info that TakeNames set, so this must run after it.
void TakeLevel(const data::EquipmentLevel& level, net::MarketplaceItem& item) {
  item.Info = level.Description;
  item.Hp = level.Hp;
  item.PhysicalAttack = level.PhysicalAttack;
  item.MagicAttack = level.MagicAttack;
  item.PhysicalDefence = level.PhysicalDefence;
  item.MagicDefence = level.MagicDefence;
  item.Dodge = level.Dodge;
  item.CriticalRate = level.CriticalRate;
  item.AttackSpeed = level.AttackSpeed;
  item.MoveSpeed = level.MoveSpeed;
  item.RegenRate = level.HpRegenRate;
  item.Penetration = level.Penetration;
  item.CooldownTime = level.CooldownTime;
  item.LifeSteal = level.LifeSteal;
  item.AttributeValueType = level.AttributeValueType;
}

}  // namespace

void DescribeItem(const data::Equipment& row, net::MarketplaceItem& item) {
  TakeGoods(row, item);
  item.Code = row.Code;
  // Equipment without a name shows its code instead.
  if (row.Name.empty()) item.Name = row.Code;
  item.SubType = row.SubType;
  item.ClassType = net::ClassType(row.CharacterClassId);
  item.SubClass = row.SubClass;
  item.EquipmentType = row.Type;
  // Without a level for this row, the statistics stay untouched and Info remains the row's
  // description.
  if (const auto level = InventoryHelper::GetOwnLevel(row)) TakeLevel(*level, item);
}

void DescribeItem(const data::Reward& row, net::MarketplaceItem& item) {
  constexpr int32_t unlimitedStack = 999;
  TakeNames(row, item);
  TakeTrade(row, item);
  // The placeholder goes to Info alone; Description stays empty.
  if (row.Description.empty()) item.Info = "No description";
  // A limit of 0 means unlimited and becomes 999, while a limit of 20 stays 20.
  item.MaxStack = row.MaxLimit != 0 ? row.MaxLimit : unlimitedStack;
  item.ClassType = InventoryHelper::GetWeaponClassType(row.Id);
}

void DescribeItem(const data::VirtualCurrency& row, net::MarketplaceItem& item) {
  TakeNames(row, item);
  item.Code = row.Code;
  item.MaxStack = 0;
  // A currency refers to itself here, so its CurrencyId equals its Id.
  item.CurrencyId = row.Id;
}

void DescribeItem(const data::Item& row, net::MarketplaceItem& item) {
  TakeGoods(row, item);
  item.CooldownTime = row.CooldownTime;
  item.ItemType = row.Type;
  item.ItemSubType = row.ItemSubType;
}

}  // namespace battle
