/*
 * Registers the item, daily reward, pass and avatar records and implements the copies that need
 * more than assignment. Assigning a record leaves its list handles shared with the source, so both
 * copy operations replace those lists afterwards.
 */
#include "net/protocol/item/ItemRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserItem);
REGISTER_RECORD(UserInventory);
REGISTER_RECORD(LoginBonus);
REGISTER_RECORD(UserDaily);
REGISTER_RECORD(UserSchoolPass);
REGISTER_RECORD(UserAvatar);
REGISTER_RECORD(UserAvatarItem);
REGISTER_RECORD(UserDailyLogin);

UserInventory::UserInventory(const UserInventory& other) : ZarnIUdpRakNetMessage() {
  *this = other;
  BackpackItemList = CopyElements(other.BackpackItemList);
}

std::pair<int32_t, int32_t> UserInventory::SearchForItemToUse(int32_t searchItemId) const {
  std::pair<int32_t, int32_t> found{-1, 0};
  if (!BackpackItemList) return found;
  for (const Shared<UserItem>& item : BackpackItemList) {
    if (item->ItemId != searchItemId) continue;
    // Only the first match sets the id, while every match adds its amount: item 7 with 3 and item
    // 9 with 2 give (7, 5).
    if (found.first == -1) found.first = item->Id;
    found.second += item->Amount;
  }
  return found;
}

void UserDaily::Copy(const UserDaily& target) {
  const List<bool> flags = target.ClaimDailyList.Clone();
  // A null bonus list becomes an empty one.
  const auto bonuses =
      target.BonusDailyList ? CopyElements(target.BonusDailyList) : List<Shared<LoginBonus>>::New();
  *this = target;
  ClaimDailyList = flags;
  BonusDailyList = bonuses;
}

}  // namespace net
