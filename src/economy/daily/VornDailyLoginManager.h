#pragma once

#include <optional>
#include <string>

#include "economy/AccountGuard.h"
#include "economy/ClaimQueue.h"
#include "engine/core/Event.h"
#include "engine/text/DateTime.h"
#include "net/protocol/user/UserRecords.h"

namespace economy {

// A day of a login calendar or, with IsBonus, the bonus for a number of login days.
struct DailyClaim {
  int32_t DailyId = 0;
  int32_t ClaimId = 0;
  bool IsBonus = false;
  bool IsRetro = false;  // a missed day, which costs money
};

// Claims the rewards of the login calendars and refreshes the calendars. They are stored in the
// account record of the user cache.
class VornDailyLoginManager : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  engine::Event<const DailyClaim&> OnSetClaimReward;  // the lobby has granted the reward
  engine::Event<const net::ClaimDailyRewardResponse&> OnReceived;
  engine::Event<> OnCalendars;  // they have been refreshed

  VornDailyLoginManager();

  // A missed day is ignored while the result of a payment is open.
  void OnClaimDailyRewardRequest(const DailyClaim& claim);
  void RequestCalendars();

  // True for the first call of a day, for each player on this device.
  static bool TakeFirstLook(const engine::DateTime& today);

 private:
  void OnClaimDailyRewardResponse(const engine::Shared<net::ClaimDailyRewardResponse>& response);
  void OnUpdateDailyLoginResponse(const engine::Shared<net::UserGetDailyLoginResponse>& response);
  void OnTimeOut();

  ClaimQueue<DailyClaim> m_Claims;
  engine::Event<const std::string&> m_OnLate;  // a late answer has a special message
  AccountGuard m_Guard{OnBusy, m_OnLate};
};

}  // namespace economy
