#pragma once

#include <optional>

#include "engine/text/DateTime.h"
#include "hall/HallFeature.h"

namespace net {
struct UserGetDailyLoginResponse;
}

namespace hall {

// Fetches the login calendars anew when the date changes while the player is in the hall.
class NewDayFeature : public HallFeature {
 public:
  // The calendars of this new day are in the account record.
  engine::Event<const engine::DateTime&> OnNewDay;

  void Start() override;
  void OnEnter() override;

 private:
  void NewDayCheck();
  void OnUpdateDailyLoginResponse(const engine::Shared<net::UserGetDailyLoginResponse>& response);

  std::optional<engine::DateTime> m_LoginDate;  // The latest day whose calendars are known.
  engine::DateTime m_CurrentTime;               // local, by the server's clock
};

}  // namespace hall
