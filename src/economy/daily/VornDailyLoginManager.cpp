/*
 * Answers to claims are matched with m_Claims, because the answer handler reads no claim from the
 * answer itself. So a claim is queued unless the guard turned its payment away, and is taken out
 * before the result is looked at. Calendars come back separately through the callback set in the
 * constructor, and replace the list in the user cache.
 */
#include "economy/daily/VornDailyLoginManager.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "framework/cache/VornDailyLoginLocalCache.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "online/requests/Requests.h"

namespace economy {
namespace {

using engine::Shared;
using Ids = net::User::MessageId;

auto Lobby() {
  return online::ManagerOf<net::User::Manager>();
}

}  // namespace

VornDailyLoginManager::VornDailyLoginManager() {
  // The guard reports a late answer here instead of in OnError. Its own text is dropped for the
  // one that OnTimeOut chooses.
  m_OnLate.Add(this, [this](const std::string&) { OnTimeOut(); });
  Lobby()->SetCallBack(Ids::UserGetDailyLoginResponse, this,
                       &VornDailyLoginManager::OnUpdateDailyLoginResponse);
}

void VornDailyLoginManager::OnClaimDailyRewardRequest(const DailyClaim& claim) {
  net::ClaimDailyRewardRequest request;
  request.DailyId = claim.DailyId;
  request.ClaimId = claim.ClaimId;
  request.IsBonus = claim.IsBonus;
  request.IsRetro = claim.IsRetro;
  constexpr auto Id = Ids::ClaimDailyRewardRequest;
  using Response = net::ClaimDailyRewardResponse;
  const AccountGuard::Handler<Response> onAnswer{
      this, &VornDailyLoginManager::OnClaimDailyRewardResponse};
  if (!claim.IsRetro) {
    m_Guard.Change<net::User::Manager, Response>(Id, request, onAnswer);
  } else if (!m_Guard.Spend<net::User::Manager, Response>(Id, request, onAnswer)) {
    // Nothing was sent, so a queued claim would be matched with the answer to another one.
    return;
  }
  m_Claims.Add(claim);
}

void VornDailyLoginManager::RequestCalendars() {
  Lobby()->SendData(Ids::UserGetDailyLoginRequest, net::EmptyRequest(), net::LobbyChannel);
}

bool VornDailyLoginManager::TakeFirstLook(const engine::DateTime& today) {
  auto& seen = *framework::ZarnCacheSystem::GetCacheLocal<framework::VornDailyLoginLocalCache>();
  const int32_t userId = data::UserCache()->UserId();
  const std::string date = today.ToText("yyyy/MM/dd");
  // On a new day the old entries are dropped for the whole device. Within one day, calls for users
  // 7, 8 and 7 return true, true and false.
  if (seen.Data.CurrentDate != date) {
    seen.Clear();
    seen.Data.CurrentDate = date;
  }
  const std::string* known = seen.Data.DateTimeDict.Find(userId);
  if (known != nullptr && *known == date) return false;
  seen.SetCurrentDate(userId, date);
  return true;
}

void VornDailyLoginManager::OnClaimDailyRewardResponse(
    const Shared<net::ClaimDailyRewardResponse>& response) {
  const auto claim = m_Claims.Take();
  if (response->Success) {
    // Without a claim, no day can be marked. The reward is still reported, and the calendars are
    // requested below.
    if (claim) OnSetClaimReward(*claim);
    OnReceived(*response);
  } else {
    OnError(online::ErrorTextOf(*response));
  }
  // After a refusal, the reward may have been granted before by an answer that was lost.
  if (!claim || !response->Success) RequestCalendars();
}

void VornDailyLoginManager::OnUpdateDailyLoginResponse(
    const Shared<net::UserGetDailyLoginResponse>& response) {
  if (!response->Success) return OnError(online::ErrorTextOf(*response));
  // Replaced before the event, so listeners find the new calendars in the cache.
  data::UserCache()->CurrentCharacterFullData()->UserDailyList = response->DailyList;
  OnCalendars();
}

void VornDailyLoginManager::OnTimeOut() {
  m_Claims.OnTimeOut();
  OnError(data::LocalizeSystem::Get("CLAIM_REWARD_TIME_OUT"));
}

}  // namespace economy
