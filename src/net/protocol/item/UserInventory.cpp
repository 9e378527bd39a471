/*
 * Registers the item records, copies an inventory with its items, and sums up what it holds of one
 * kind.
 */
#include "net/protocol/item/UserInventory.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserItem);
REGISTER_RECORD(UserInventory);

UserInventory::UserInventory(const UserInventory& other) : ZarnIUdpRakNetMessage() {
  *this = other;
  BackpackItemList = CopyElements(other.BackpackItemList);
}

std::pair<int32_t, int32_t> UserInventory::SearchForItemToUse(int32_t searchItemId) const {
  std::pair<int32_t, int32_t> found{-1, 0};
  if (!BackpackItemList) return found;
  for (const Shared<UserItem>& item : BackpackItemList) {
    if (item->ItemId != searchItemId) continue;
    if (found.first == -1) found.first = item->Id;
    // Goes on past the first match, so amounts 5 and 4 in two items give 9.
    found.second += item->Amount;
  }
  return found;
}

}  // namespace net
