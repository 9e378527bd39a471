#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/player/PlayerRecords.h"
#include "net/protocol/shop/ShopEnums.h"
#include "net/transport/Message.h"

namespace net {

// One material and its amount.
struct CraftMaterial : ZarnIUdpRakNetMessage {
  int32_t ItemId = 0;
  MetadataType ItemType = {};
  int32_t Amount = 0;
  FIELDS(ItemId, ItemType, Amount)
};

// Craft by the master-data recipe AlchemyId.
struct CraftItemRequest : ZarnIUdpRakNetMessage {
  int32_t AlchemyId = 0;
  FIELDS(AlchemyId)
};

// Every changed inventory and the player's currencies.
struct CraftItemResponse : EmptyResponse {
  List<Shared<UserInventory>> UserInventorys;
  List<Shared<Currency>> Currencys;
  FIELDS(BASE(EmptyResponse), UserInventorys, Currencys)
};

// Buy the missing materials of a recipe.
struct BuyMaterialRequest : ZarnIUdpRakNetMessage {
  List<Shared<CraftMaterial>> BuyList;
  FIELDS(BuyList)
};

// The inventory that received the materials and the currencies.
struct BuyMaterialResponse : EmptyResponse {
  Shared<UserInventory> AddInventory;
  List<Shared<Currency>> Currencys;
  FIELDS(BASE(EmptyResponse), AddInventory, Currencys)
};

// Salvage items of one kind of inventory.
struct UserSalvageRequest : ZarnIUdpRakNetMessage {
  List<Shared<UserItem>> ListItem;
  std::string InventoryType;
  FIELDS(ListItem, InventoryType)
};

// The changed inventory.
struct UserSalvageResponse : EmptyResponse {
  Shared<UserInventory> Inventory;
  FIELDS(BASE(EmptyResponse), Inventory)
};

// Use Amount of the booster item Id.
struct UseBoosterRequest : ZarnIUdpRakNetMessage {
  int32_t Id = 0;
  int32_t Amount = 0;
  FIELDS(Id, Amount)
};

// The booster now running.
struct UseBoosterResponse : EmptyResponse {
  Shared<BoosterData> Data;
  FIELDS(BASE(EmptyResponse), Data)
};

}  // namespace net
