/*
 * Describes a reward calendar with its claim flags and bonuses, and a daily login message without
 * content. The lists are handles that plain assignment would share, which is why the calendar has
 * a Copy of its own.
 */
#pragma once

#include <string>

#include "net/transport/Message.h"

namespace net {

struct LoginBonus : ZarnIUdpRakNetMessage {
  int32_t ClaimRequire = 0;
  bool IsClaimed = false;
  FIELDS(ClaimRequire, IsClaimed)

  void Copy(const LoginBonus& target) { *this = target; }
};

// A calendar of daily rewards.
struct UserDaily : ZarnIUdpRakNetMessage {
  int32_t DailyId = 0;
  std::string DailyType;
  int32_t CurrentDay = 0;
  int32_t ClaimedAmount = 0;
  List<bool> ClaimDailyList;
  // Can be null, which Copy turns into an empty list.
  List<Shared<LoginBonus>> BonusDailyList;
  FIELDS(DailyId, DailyType, CurrentDay, ClaimedAmount, ClaimDailyList, BonusDailyList)

  // Copies the lists as well.
  void Copy(const UserDaily& target);
};

struct UserDailyLogin : ZarnIUdpRakNetMessage {
  FIELDS()
  void Copy(const UserDailyLogin&) {}
};

}  // namespace net
