#pragma once

#include <string>

#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"

namespace net {

ENUM(TicketType, int32_t, Item, VirtualCurrency);

struct UserGachaRequest : ZarnIUdpRakNetMessage {
  int32_t GachaId = 0;
  FIELDS(GachaId)
};

// One way to pay for a roll.
struct UserGachaTicket : ZarnIUdpRakNetMessage {
  int32_t TicketId = 0;
  ZarnCurrency Currency = {};
  std::string CurrencyType;
  int32_t Amount = 0;
  int32_t RollAmount = 0;
  int32_t FreeAmount = 0;
  FIELDS(TicketId, Currency, CurrencyType, Amount, RollAmount, FreeAmount)

  int32_t CurrencyId() const { return int32_t(Currency); }
  // Throws std::invalid_argument for an unknown type.
  net::TicketType TicketType() const;
};

// A machine: its prizes, the ways to pay for a roll, and the progress towards the guaranteed prize
// in percent.
struct UserGacha : ZarnIUdpRakNetMessage {
  int32_t ContainerId = 0;
  std::string ContainerName;
  float GuaranteePercent = 0;
  List<Shared<UserItem>> ItemList;
  List<Shared<UserGachaTicket>> TicketList;
  FIELDS(ContainerId, ContainerName, GuaranteePercent, ItemList, TicketList)
};

struct UserGetGachaResponse : EmptyResponse {
  Shared<UserGacha> GachaData;
  FIELDS(BASE(EmptyResponse), GachaData)
};

struct GachaRollRequest : ZarnIUdpRakNetMessage {
  int32_t PoolId = 0;
  int32_t TicketId = 0;
  FIELDS(PoolId, TicketId)
};

// The prizes, and what the account owns now.
struct GachaRollResponse : EmptyResponse {
  Shared<UserInventory> Inventory;
  List<Shared<Currency>> CurrencyList;
  List<Shared<UserItem>> NewItemList;
  FIELDS(BASE(EmptyResponse), Inventory, CurrencyList, NewItemList)
};

struct OpenLootBoxRequest : ZarnIUdpRakNetMessage {
  int32_t BoxId = 0;
  int32_t Quantity = 0;
  FIELDS(BoxId, Quantity)
};

struct OpenLootBoxResponse : EmptyResponse {
  Shared<UserInventory> Inventory;
  List<Shared<Currency>> CurrencyList;
  List<Shared<UserItem>> NewItemList;
  FIELDS(BASE(EmptyResponse), Inventory, CurrencyList, NewItemList)
};

struct UserOpenPackRequest : ZarnIUdpRakNetMessage {
  int32_t ItemUid = 0;
  int32_t PackId = 0;
  int32_t TicketId = 0;
  FIELDS(ItemUid, PackId, TicketId)
};

struct UserOpenPackResponse : EmptyResponse {
  Shared<UserInventory> Inventory;
  List<Shared<Currency>> CurrencyList;
  FIELDS(BASE(EmptyResponse), Inventory, CurrencyList)
};

// Rolls for an item that can be rolled again until it is accepted.
struct UserOpenRerollGachaRequest : ZarnIUdpRakNetMessage {
  int32_t GachaId = 0;
  int32_t RollType = 0;
  FIELDS(GachaId, RollType)
};

struct UserOpenRerollGachaResponse : EmptyResponse {
  Shared<UserItem> ItemData;
  FIELDS(BASE(EmptyResponse), ItemData)
};

struct UserConfirmRerollGachaRequest : ZarnIUdpRakNetMessage {
  FIELDS()
};

struct UserConfirmRerollGachaResponse : EmptyResponse {
  Shared<UserItem> ItemData;
  FIELDS(BASE(EmptyResponse), ItemData)
};

// Never sent.
struct GachaInformationRequest : ZarnIUdpRakNetMessage {
  int32_t PoolId = 0;
  FIELDS(PoolId)
};

// Ignored by all programs. The field has the items of the pool.
struct GachaInformationResponse : EmptyResponse {
  List<Shared<UserItem>> PoolId;
  FIELDS(BASE(EmptyResponse), PoolId)
};

}  // namespace net
