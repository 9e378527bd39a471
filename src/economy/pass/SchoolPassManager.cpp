/*
 * Holds the player's season pass in m_Pass and updates it from the lobby's replies, raising OnPass
 * each time. A fetch replaces the whole pass, a claim marks a single reward as claimed, and a
 * purchase replaces the level, the experience and the list of levels. RequestPass and Refresh
 * share one request and one handler, and m_IsOpening tells the handler whether to open the pass as
 * well.
 */
#include "economy/pass/SchoolPassManager.h"

#include <algorithm>

#include "data/localize/LocalizeSystem.h"
#include "online/requests/Requests.h"

namespace economy {
namespace {

using data::LocalizeSystem;
using engine::Shared;
using Ids = net::SchoolPass::MessageId;

auto Lobby() {
  return online::ManagerOf<net::SchoolPass::Manager>();
}

}  // namespace

// Reads every record up to the match, so it relies on SetLevels having removed the empty ones.
Shared<net::UserSchoolPass> SchoolPass::Find(int32_t level) const {
  const auto found =
      std::ranges::find(Levels, level, [](const auto& record) { return record->Level; });
  return found == Levels.end() ? nullptr : *found;
}

SchoolPassManager::SchoolPassManager() {
  Lobby()->SetCallBack(Ids::GetSchoolPassResponse, this,
                       &SchoolPassManager::OnGetSchoolPassResponse);
}

void SchoolPassManager::RequestPass() {
  m_IsOpening = true;
  // Once this callback has cleared the flag, a late reply still updates the pass but no longer
  // opens it.
  m_Guard.Begin(Ids::GetSchoolPassRequest, [this] { m_IsOpening = false; });
  Refresh();
}

// Opens no wait of its own. If RequestPass is waiting too, the first reply to arrive counts as its
// answer.
void SchoolPassManager::Refresh() {
  Lobby()->SendData(Ids::GetSchoolPassRequest, net::GetSchoolPassRequest(), net::LobbyChannel);
}

void SchoolPassManager::ClaimReward(int32_t level, bool isVip) {
  // This check precedes m_Claims.Add, so an ignored call leaves no entry that a later reply could
  // take for its own.
  if (m_Guard.IsWaiting(Ids::SchoolPassClaimRewardRequest)) return;
  net::SchoolPassClaimRewardRequest request;
  request.RewardLevel = level;
  request.IsVIP = isVip;
  // The reply handler learns the level and the kind of reward from this entry, so it is added
  // before the request goes out.
  m_Claims.Add({level, isVip});
  m_Guard.ChangeQuietly<net::SchoolPass::Manager, net::SchoolPassClaimRewardResponse>(
      Ids::SchoolPassClaimRewardRequest, request, {this, &SchoolPassManager::OnClaimRewardResponse},
      [this] { m_Claims.OnTimeOut(); });
}

void SchoolPassManager::BuyUpgrade(int32_t packageId) {
  net::SchoolPassBuyRequest request;
  request.BuyType = uint8_t(packageId);
  Buy<net::SchoolPassBuyResponse>(Ids::SchoolPassBuyRequest, request);
}

void SchoolPassManager::BuyBoost(int32_t boostId) {
  net::SchoolPassBuyBoosterRequest request;
  request.BoosterId = uint8_t(boostId);
  Buy<net::SchoolPassBuyBoosterResponse>(Ids::SchoolPassBuyBoosterRequest, request);
}

void SchoolPassManager::OnGetSchoolPassResponse(
    const Shared<net::GetSchoolPassResponse>& response) {
  m_Guard.End(Ids::GetSchoolPassRequest);
  // Reads and clears the flag in one step, so that it serves one reply only. The failure of a mere
  // refresh stays silent.
  const bool isOpening = std::exchange(m_IsOpening, false);
  if (!response->Success) {
    if (isOpening) OnError(LocalizeSystem::Get("UNABLE_SCHOOLPASS"));
    return;
  }
  m_Pass.SeasonId = response->SeasonId;
  m_Pass.Level = response->SchoolPassLevel;
  m_Pass.Exp = response->SchoolPassExp;
  m_Pass.IsOffSeason = response->IsOffSeason;
  m_Pass.NextSeasonId = response->NextSeasonId;
  SetLevels(response->UserSchoolPassList);
  OnPass(m_Pass);
  if (isOpening) OnOpen();
}

void SchoolPassManager::OnClaimRewardResponse(
    const Shared<net::SchoolPassClaimRewardResponse>& response) {
  const auto claim = m_Claims.Take();
  // The record is none after a refusal, without a stored claim, or for an unknown level; each of
  // these leads to Refresh below. An accepted premium claim for level 12 instead sets
  // PremiumRewardIsClaimed on that level's record, and no fetch is needed.
  const auto record = claim && response->Success ? m_Pass.Find(claim->Level) : nullptr;
  if (record) {
    (claim->IsVip ? record->PremiumRewardIsClaimed : record->FreeRewardIsClaimed) = true;
    OnPass(m_Pass);
  }
  response->Success ? OnReceived(*response) : OnError(online::ErrorTextOf(*response));
  // After a refusal, the reward may have been granted before by an answer that was lost.
  if (!record) Refresh();
}

template <class Response>
void SchoolPassManager::Buy(AccountGuard::Request id, const net::ZarnIUdpRakNetMessage& request) {
  m_Guard.Spend<net::SchoolPass::Manager, Response>(
      id, request, [this](const Shared<Response>& response) { TakePurchase(*response); },
      [this] { OnNoReceipt(); });
}

template <class Response>
void SchoolPassManager::TakePurchase(const Response& response) {
  // A refusal leaves m_Pass as it was.
  if (!response.Success) return OnError(online::ErrorTextOf(response));
  m_Pass.Level = response.Level;
  m_Pass.Exp = response.Exp;
  SetLevels(response.UserSchoolPassList);
  OnPass(m_Pass);
  OnBought(response.CurrencyList);
  // OnError also carries this confirmation, so its listeners must not take every message for a
  // failure.
  OnError(LocalizeSystem::Get("BUY_COMPLETED"));
}

void SchoolPassManager::SetLevels(const engine::List<Shared<net::UserSchoolPass>>& levels) {
  // A missing list becomes an empty one, and empty records are dropped, because Find and IsVip use
  // the list and its records without checking them.
  m_Pass.Levels = levels ? levels : levels.New();
  std::erase(m_Pass.Levels.Items(), nullptr);
}

}  // namespace economy
