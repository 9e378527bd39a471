#pragma once

#include <string>

#include "framework/resources/ObjectType.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/shop/ShopEnums.h"

namespace net {

// A product and its remaining stock.
struct ShopDetail : ZarnIUdpRakNetMessage {
  int32_t Id = 0;
  net::ItemGroupType ItemGroupType = {};
  int32_t CurrentAmount = 0;
  int32_t Price = 0;
  std::string ItemName;
  std::string ItemInfo;
  FIELDS(Id, ItemGroupType, CurrentAmount, Price, ItemName, ItemInfo)
  int32_t MaxLimit = 0;
};

// Opens a shop on the map.
struct ShopOpenRequest : ZarnIUdpRakNetMessage {
  int32_t ID = 0;
  int32_t UID = 0;
  framework::ObjectType SpawnObject = {};
  ZarnDropItemType DropItemType = {};
  FIELDS(ID, UID, SpawnObject, DropItemType)
};

struct ShopOpenResponse : ZarnIUdpRakNetMessage {
  List<Shared<ShopDetail>> ShopList = List<Shared<ShopDetail>>::New();
  FIELDS(ShopList)
};

// Buys a product of the open shop.
struct PlayerPurchaseItemRequest : ZarnIUdpRakNetMessage {
  int32_t ShopUid = 0;
  int32_t ProductId = 0;
  net::ItemGroupType ItemGroupType = {};
  net::TransactionState TransactionState = {};
  FIELDS(ShopUid, ProductId, ItemGroupType, TransactionState)
};

// The result, the buyer's money, and the item that is worn in the place of the product.
struct PlayerPurchaseItemResponse : ZarnIUdpRakNetMessage {
  int32_t ProductId = 0;
  int32_t CurrentAmount = 0;
  net::ItemGroupType ItemGroupType = {};
  net::PurchaseState PurchaseState = {};
  int32_t Currency = 0;
  int32_t CurrentEquipItemId = 0;
  FIELDS(ProductId, CurrentAmount, ItemGroupType, PurchaseState, Currency, CurrentEquipItemId)
};

// Sells one item, possibly to make room for a purchase.
struct PlayerSellItemRequest : ZarnIUdpRakNetMessage {
  int32_t ProductId = 0;
  int32_t CurrentAmount = 0;
  net::ItemGroupType ItemGroupType = {};
  net::SellState SellState = {};
  net::InventorySource InventorySource = {};
  net::EquipmentSubType EquipmentSubType = {};
  int32_t Currency = 0;
  bool IsSellCondition = false;
  int32_t PurchaseProductId = 0;
  net::ItemGroupType PurchaseItemGroupType = {};
  FIELDS(ProductId, CurrentAmount, ItemGroupType, SellState, InventorySource, EquipmentSubType,
         Currency, IsSellCondition, PurchaseProductId, PurchaseItemGroupType)
};

// The result, and the seller's money.
struct PlayerSellItemResponse : ZarnIUdpRakNetMessage {
  int32_t ProductId = 0;
  int32_t CurrentAmount = 0;
  net::ItemGroupType ItemGroupType = {};
  net::SellState SellState = {};
  net::InventorySource InventorySource = {};
  int32_t Currency = 0;
  FIELDS(ProductId, CurrentAmount, ItemGroupType, SellState, InventorySource, Currency)
};

// Keeps or drops a purchase for which there was no room.
struct PlayerPurchaseCompletedWithConditionRequest : ZarnIUdpRakNetMessage {
  int32_t ProductId = 0;
  net::ItemGroupType ItemGroupType = {};
  net::PurchaseState PurchaseState = {};
  FIELDS(ProductId, ItemGroupType, PurchaseState)
};

struct PlayerPurchaseCompletedWithConditionResponse : ZarnIUdpRakNetMessage {
  int32_t ProductId = 0;
  net::ItemGroupType ItemGroupType = {};
  net::PurchaseState PurchaseState = {};
  FIELDS(ProductId, ItemGroupType, PurchaseState)
};

}  // namespace net
