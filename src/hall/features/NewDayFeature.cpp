#include "hall/features/NewDayFeature.h"

#include "data/cache/ServerTime.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace hall {
namespace {

constexpr float SecondsBetweenChecks = 5;

int64_t DayNumber(const engine::DateTime& time) {
  return time.ToUnixSeconds() / (24 * 60 * 60);
}

// The login stores only the day of the month, taken from the device's clock, which may be ahead of
// the server's. If that is neither today nor tomorrow, the login was on some earlier day, and it
// does not matter which.
engine::DateTime DateOfLogin(int loginDay, const engine::DateTime& now) {
  for (const engine::DateTime& date : {now, now.AddDays(1)}) {
    if (date.Day() == loginDay) return date;
  }
  return now.AddDays(-1);
}

}  // namespace

REGISTER_CLASS(NewDayFeature, "Zarn.Vorn.Hall.NewDayFeature");

void NewDayFeature::OnFree(bool) {
  GetHall().Host.CallEvery(0, SecondsBetweenChecks, [this] { NewDayCheck(); });
}

void NewDayFeature::NewDayCheck() {
  data::VornUserCache& user = *data::UserCache();
  const auto now = engine::DateTime::FromUnixSeconds(data::ServerTime() +
                                                     60 * engine::Time::LocalOffsetMinutes());
  if (!m_LoginDate || m_LoginDate->Day() != user.LoginDay) {
    m_LoginDate = DateOfLogin(user.LoginDay, now);
  }
  if (DayNumber(now) <= DayNumber(*m_LoginDate)) return;
  m_LoginDate = now;
  user.LoginDay = now.Day();
  OnNewDay(now);
}

}  // namespace hall
