/*
 * Declares the messages for crafting and for related uses of items. Each request names what to use
 * or buy, and its response, built on EmptyResponse, returns the inventories, currencies or booster
 * that result.
 */
#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"
#include "net/protocol/player/UserData.h"
#include "net/protocol/shop/ShopEnums.h"

namespace net {

// Identifies a material by id and type together, with the amount wanted.
struct CraftMaterial : ZarnIUdpRakNetMessage {
  int32_t ItemId = 0;
  MetadataType ItemType = {};
  int32_t Amount = 0;
  FIELDS(ItemId, ItemType, Amount)
};

struct CraftItemRequest : ZarnIUdpRakNetMessage {
  int32_t AlchemyId = 0;
  FIELDS(AlchemyId)
};

struct CraftItemResponse : EmptyResponse {
  // A list, because one craft can touch several inventories; the other responses here hold at most
  // one.
  List<Shared<UserInventory>> UserInventorys;
  List<Shared<Currency>> Currencys;
  FIELDS(BASE(EmptyResponse), UserInventorys, Currencys)
};

// Buys the missing materials of a recipe.
struct BuyMaterialRequest : ZarnIUdpRakNetMessage {
  List<Shared<CraftMaterial>> BuyList;
  FIELDS(BuyList)
};

struct BuyMaterialResponse : EmptyResponse {
  Shared<UserInventory> AddInventory;
  List<Shared<Currency>> Currencys;
  FIELDS(BASE(EmptyResponse), AddInventory, Currencys)
};

// Salvages items of one inventory.
struct UserSalvageRequest : ZarnIUdpRakNetMessage {
  List<Shared<UserItem>> ListItem;
  // Applies to the whole of ListItem, so items from two inventories need two requests.
  std::string InventoryType;
  FIELDS(ListItem, InventoryType)
};

struct UserSalvageResponse : EmptyResponse {
  Shared<UserInventory> Inventory;
  FIELDS(BASE(EmptyResponse), Inventory)
};

struct UseBoosterRequest : ZarnIUdpRakNetMessage {
  int32_t Id = 0;
  int32_t Amount = 0;
  FIELDS(Id, Amount)
};

struct UseBoosterResponse : EmptyResponse {
  // Null until set, so check it before reading the booster.
  Shared<BoosterData> Data;
  FIELDS(BASE(EmptyResponse), Data)
};

}  // namespace net
