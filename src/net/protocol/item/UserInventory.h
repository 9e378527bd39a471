#pragma once

#include <string>
#include <utility>

#include "net/transport/Message.h"

namespace net {

// One item that an account owns.
struct UserItem : ZarnIUdpRakNetMessage {
  int32_t Id = 0;  // Identifies this copy of the item.
  int32_t ItemId = 0;
  std::string ObjectType;  // the item group's name
  int16_t SlotId = 0;
  int32_t Amount = 0;
  int32_t ColorId = 0;
  uint8_t Status = 0;
  int32_t ExpireDate = 0;  // seconds since 1970; below 1: never
  int32_t ReceivedAmount = 0;
  FIELDS(Id, ItemId, ObjectType, SlotId, Amount, ColorId, Status, ExpireDate, ReceivedAmount)
};

struct UserInventory : ZarnIUdpRakNetMessage {
  std::string InventoryType;
  int16_t Capacity = 0;
  List<Shared<UserItem>> BackpackItemList = List<Shared<UserItem>>::New();
  FIELDS(InventoryType, Capacity, BackpackItemList)

  UserInventory() = default;
  // With items of its own.
  UserInventory(const UserInventory& other);
  UserInventory& operator=(const UserInventory&) = default;
  // The first item of a kind and how many there are of it in all; (-1, 0) without any.
  std::pair<int32_t, int32_t> SearchForItemToUse(int32_t searchItemId) const;
};

}  // namespace net
