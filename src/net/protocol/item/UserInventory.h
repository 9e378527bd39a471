#pragma once

#include <string>
#include <utility>

#include "net/transport/Message.h"

namespace net {

// One item that an account owns.
struct UserItem : ZarnIUdpRakNetMessage {
  int32_t Id = 0;  // unique id of this item
  int32_t ItemId = 0;
  std::string ObjectType;  // name of the item group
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
  // Copies the items as well.
  UserInventory(const UserInventory& other);
  UserInventory& operator=(const UserInventory&) = default;
  // The id of the first item of this kind, and the total amount. (-1, 0) if there is none.
  std::pair<int32_t, int32_t> SearchForItemToUse(int32_t searchItemId) const;
};

}  // namespace net
