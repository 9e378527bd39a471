#pragma once

#include <string>

#include "framework/resources/ObjectType.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"
#include "net/protocol/shop/ShopEnums.h"

namespace net {

// A price. If it has a duration, it is a rental for that time.
struct ItemPrice : ZarnIUdpRakNetMessage {
  int32_t PriceId = 0;
  int32_t Price = 0;
  int32_t Duration = 0;
  ZarnCurrency CurrencyId = {};
  int32_t DiscountPrice = 0;
  int32_t DiscountPercent = 0;
  bool IsHot = false;
  FIELDS(PriceId, Price, Duration, CurrencyId, DiscountPrice, DiscountPercent, IsHot)
};

struct DovelShopData : ZarnIUdpRakNetMessage {
  int32_t ItemId = 0;
  std::string ItemType;
  List<Shared<ItemPrice>> Prices;
  FIELDS(ItemId, ItemType, Prices)
};

// Opens the shop. The store is 0 Google Play, 1 Amazon, 2 Mac, 3 Apple, 4 Windows.
struct DovelShopRequest : ZarnIUdpRakNetMessage {
  uint8_t StoreType = 0;
  FIELDS(StoreType)
};

// When the shop gets new products, what it sells for game money, and what for real money.
struct DovelShopResponse : EmptyResponse {
  int32_t RestockTime = 0;
  List<Shared<DovelShopData>> ItemList;
  List<Shared<DovelShopData>> IAPItemList;
  FIELDS(BASE(EmptyResponse), RestockTime, ItemList, IAPItemList)
};

// Buys an item at one of its prices, or rents it.
struct PurchaseCashShopItemRequest : ZarnIUdpRakNetMessage {
  int32_t ItemId = 0;
  MetadataType ItemType = {};
  int32_t Amount = 0;
  int32_t PriceId = 0;
  FIELDS(ItemId, ItemType, Amount, PriceId)
};

struct PurchaseCashShopItemResponse : EmptyResponse {
  Shared<net::UserInventory> UserInventory;
  List<Shared<Currency>> UserCurrencies;
  FIELDS(BASE(EmptyResponse), UserInventory, UserCurrencies)
};

// Buys a pack and opens it, or keeps it.
struct PurchasePackRequest : ZarnIUdpRakNetMessage {
  int32_t PackId = 0;
  bool IsKeepInInventory = false;
  int32_t TicketId = 0;
  FIELDS(PackId, IsKeepInInventory, TicketId)
};

struct PurchasePackResponse : EmptyResponse {
  Shared<net::UserInventory> UserInventory;
  List<Shared<Currency>> UserCurrencies;
  FIELDS(BASE(EmptyResponse), UserInventory, UserCurrencies)
};

struct CashShopDetail : ZarnIUdpRakNetMessage {
  int32_t Id = 0;
  net::ItemGroupType ItemGroupType = {};
  int32_t CurrentAmount = 0;
  int32_t Price = 0;
  std::string ItemName;
  std::string ItemInfo;
  FIELDS(Id, ItemGroupType, CurrentAmount, Price, ItemName, ItemInfo)
  int32_t MaxLimit = 0;
};

// Never sent.
struct CashShopOpenRequest : ZarnIUdpRakNetMessage {
  int32_t ID = 0;
  int32_t UID = 0;
  framework::ObjectType SpawnObject = {};
  ZarnDropItemType DropItemType = {};
  FIELDS(ID, UID, SpawnObject, DropItemType)
};

// Ignored by all programs.
struct CashShopOpenResponse : ZarnIUdpRakNetMessage {
  List<Shared<CashShopDetail>> ShopList = List<Shared<CashShopDetail>>::New();
  FIELDS(ShopList)
};

}  // namespace net
