/*
 * Gathers an item's texts, prices, kinds and combat values in one flat struct, so that its users
 * need not know the source table. It has no FIELDS list, and the numbers start at 0 except for
 * MaxStack.
 */
#pragma once

#include <string>

#include "net/protocol/appearance/ClassType.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/ItemEnums.h"
#include "net/protocol/inventory/SlotData.h"

namespace net {

// What screens and rules need to know about an item, whichever table it is from. It is never sent.
struct BridgeItem {
  int32_t Id = 0;
  std::string Code;
  std::string Name;
  std::string Info;
  std::string AcquireFrom;
  // Starts at 1, so an item does not stack unless its source says so.
  int32_t MaxStack = 1;
  float CooldownTime = 0;
  int32_t BattlePoint = 0;
  ItemGroupType SlotType = {};
  EquipmentSubType SubType = {};
  // Written with net:: because the member hides the type's name, as with the other members named
  // like their types.
  net::ClassType ClassType = {};
  int32_t SubClass = 0;
  EquipmentAttributeValueType AttributeValueType = {};
  std::string AssetPath;
  int32_t ExpireDate = 0;
  float Hp = 0;
  float PhysicalAttack = 0;
  float MagicAttack = 0;
  float PhysicalDefence = 0;
  float MagicDefence = 0;
  float Dodge = 0;
  float CriticalRate = 0;
  float AttackSpeed = 0;
  float MoveSpeed = 0;
  float RegenRate = 0;
  float Penetration = 0;
  float LifeSteal = 0;
  std::string Description;
  int32_t Price = 0;
  int32_t SellPrice = 0;
  int32_t SendingFee = 0;
  int32_t CurrencyId = 0;
  ItemRarity Rarity = {};
  net::EquipmentType EquipmentType = {};
  net::ItemType ItemType = {};
  net::ItemSubType ItemSubType = {};
  bool IsGift = false;

  // Lets a derived item be deleted through a BridgeItem pointer. Declaring it also removes the
  // implicit move operations, so moving an item copies its strings.
  virtual ~BridgeItem() = default;
};

}  // namespace net
