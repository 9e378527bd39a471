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
  // The day of the login is the device's, whose clock may be ahead of the server's.
  if (user.LoginDay == m_CurrentTime.Day() || user.LoginDay == m_CurrentTime.AddDays(1).Day()) {
    return;
  }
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
