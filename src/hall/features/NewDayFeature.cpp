#include "hall/features/NewDayFeature.h"

#include "data/cache/VornUserCache.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/user/UserRecords.h"
#include "online/requests/Requests.h"

namespace hall {
namespace {

using Ids = net::User::MessageId;

constexpr float SecondsBetweenChecks = 5;

int64_t DayNumber(const engine::DateTime& time) {
  return time.ToUnixSeconds() / (24 * 60 * 60);
}

// The login keeps only its day of the month, and by the device's clock, which may be ahead of the
// server's. If that is neither today nor tomorrow, all that counts is that it has passed.
engine::DateTime DateOfLogin(int loginDay, const engine::DateTime& now) {
  for (const engine::DateTime& date : {now, now.AddDays(1)}) {
    if (date.Day() == loginDay) return date;
  }
  return now.AddDays(-1);
}

}  // namespace

REGISTER_CLASS(NewDayFeature, "Zarn.Vorn.Hall.NewDayFeature");

void NewDayFeature::Start() {
  online::ManagerOf<net::User::Manager>()->SetCallBack(Ids::UserGetDailyLoginResponse, this,
                                                       &NewDayFeature::OnUpdateDailyLoginResponse);
}

void NewDayFeature::OnEnter() {
  GetHall().Host.CallEvery(0, SecondsBetweenChecks, [this] { NewDayCheck(); });
}

void NewDayFeature::NewDayCheck() {
  data::VornUserCache& user = *data::UserCache();
  m_CurrentTime = engine::DateTime::FromUnixSeconds(engine::Time::UnixSeconds() +
                                                    60 * engine::Time::LocalOffsetMinutes() -
                                                    user.ServerTimeOffset);
  if (!m_LoginDate || m_LoginDate->Day() != user.LoginDay) {
    m_LoginDate = DateOfLogin(user.LoginDay, m_CurrentTime);
  }
  if (DayNumber(m_CurrentTime) <= DayNumber(*m_LoginDate)) return;
  m_LoginDate = m_CurrentTime;
  user.LoginDay = m_CurrentTime.Day();
  online::ManagerOf<net::User::Manager>()->SendData(Ids::UserGetDailyLoginRequest,
                                                    net::EmptyRequest(), net::LobbyChannel);
}

void NewDayFeature::OnUpdateDailyLoginResponse(
    const engine::Shared<net::UserGetDailyLoginResponse>& response) {
  if (!response->Success) {
    return GetHall().Messages.ShowMessagePopUp(online::ErrorTextOf(*response));
  }
  data::UserCache()->CurrentCharacterFullData()->UserDailyList = response->DailyList;
  OnNewDay(m_CurrentTime);
}

}  // namespace hall
