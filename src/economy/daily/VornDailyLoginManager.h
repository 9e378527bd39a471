#pragma once

#include <optional>
#include <string>

#include "economy/ClaimQueue.h"
#include "engine/core/Event.h"
#include "engine/text/DateTime.h"
#include "net/protocol/user/UserRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

// A day of a login calendar, or with IsBonus a bonus, by the number of days that it takes.
struct DailyClaim {
  int32_t DailyId = 0;
  int32_t ClaimId = 0;
  bool IsBonus = false;
  bool IsRetro = false;  // a missed day, which is paid for
};

// Claims the rewards of the login calendars, which are in the account record of the user cache, and
// fetches them anew.
class VornDailyLoginManager : public engine::Tracked {
 public:
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  engine::Event<const DailyClaim&> OnSetClaimReward;  // The lobby has granted it.
  engine::Event<const net::ClaimDailyRewardResponse&> OnReceived;
  // The calendars have been fetched. True if that was because of a new day.
  engine::Event<bool> OnCalendars;

  VornDailyLoginManager();

  void OnClaimDailyRewardRequest(const DailyClaim& claim);
  void RequestCalendars(bool isNewDay);
  // After a reconnect, when nobody answers the old claims any more.
  void Reset();

  // True once a day for each player of this device.
  static bool TakeFirstLook(const engine::DateTime& today);

 private:
  void OnClaimDailyRewardResponse(const engine::Shared<net::ClaimDailyRewardResponse>& response);
  void OnUpdateDailyLoginResponse(const engine::Shared<net::UserGetDailyLoginResponse>& response);
  void OnTimeOut();

  ClaimQueue<DailyClaim> m_Claims;
  bool m_IsNewDay = false;
  engine::Event<const std::string&> m_OnLate;  // It has a text of its own.
  online::RequestGuard m_Guard{OnBusy, m_OnLate};
};

}  // namespace economy
