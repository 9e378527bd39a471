/*
 * Registers the daily reward records and copies a calendar without sharing its lists.
 */
#include "net/protocol/item/UserDaily.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(LoginBonus);
REGISTER_RECORD(UserDaily);
REGISTER_RECORD(UserDailyLogin);

void UserDaily::Copy(const UserDaily& target) {
  const List<bool> flags = target.ClaimDailyList.Clone();
  // CopyElements also gives the new list its own bonuses, so a claim set in one calendar does not
  // appear in the other.
  const auto bonuses =
      target.BonusDailyList ? CopyElements(target.BonusDailyList) : List<Shared<LoginBonus>>::New();
  *this = target;
  ClaimDailyList = flags;
  BonusDailyList = bonuses;
}

}  // namespace net
