/*
 * Defines the enumerations for shop, loot and item records. An entry without a value follows the
 * one before it, so inserting one in the middle renumbers the rest.
 */
#pragma once

#include "engine/reflect/Enum.h"

namespace net {

ENUM(ZarnDropItemType, int32_t, None, MonsterBox, RewardBox, AirDropBox, Item, Shop, Trap,
     Backpack);
ENUM(TransactionState, int32_t, BuyAndEquip = 1, Buy, Sell, BuyAndEquipAndSell, BuyAndEquipAndDrop);
ENUM(PurchaseState, int32_t, Completed, NotEnoughMoney, OutOfStock, InventoryFull, Incomplete,
     CompletedWithKeepItem, CompletedWithDropItem);
ENUM(SellState, int32_t, Complete, InComplete);
// A field set to {} holds 0, which names no entry here.
ENUM(MetadataType, int32_t, Item = 1, Equipment, VirtualCurrency, Package);
ENUM(BoosterType, int32_t, Exp = 1, DropRate, Insurance);
ENUM(DurationType, int32_t, Day = 1, Match);

}  // namespace net
