/*
 * Connects to the battle server of an ongoing match and asks whether the player can return to it.
 * A positive reply opens the battle layer. A failed connection, a request that fails or a refusal
 * ends in GiveUp(), which calls the handler kept from CheckResumeSession().
 */
#include "hall/SessionResume.h"

#include "battle/client/BattleLink.h"
#include "data/cache/VornSessionLocalCache.h"
#include "data/cache/VornUserCache.h"
#include "hall/BattleConnection.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "online/requests/Requests.h"
#include "social/party/OngoingMatch.h"
#include "ui/common/OpenLayer.h"

namespace hall {
namespace {

using Ids = net::Gameplay::MessageId;

const auto& Session() {
  return framework::ZarnCacheSystem::GetCacheLocal<data::VornSessionLocalCache>()->Data;
}

}  // namespace

void SessionResume::CheckResumeSession(engine::Ref<engine::Object> screen,
                                       engine::Callback<> onNoMatch) {
  // This calls back before the function returns, so the caller must have finished its own
  // preparations.
  if (!social::OngoingMatch::Exists()) return onNoMatch();
  m_ResumeSessionScreen = screen;
  m_OnNoMatch = std::move(onNoMatch);
  SetBattleAddress(Session().SessionIp, Session().SessionPort);
  online::ClientModule()->Connect(net::BattleChannel, {this, &SessionResume::Ask},
                                  {this, &SessionResume::GiveUp});
}

void SessionResume::Ask() {
  const auto gamePlay = online::ManagerOf<net::Gameplay::Manager>();
  // The handler is set before the request is sent, so that no reply can arrive without one.
  gamePlay->SetCallBack(Ids::CheckResumeSessionResponse, this,
                        &SessionResume::OnCheckResumeSessionResponse);
  net::CheckResumeSessionRequest request;
  request.UId = net::ProofOfPlace(data::UserCache()->UserId(), battle::client::KeyToPlace());
  gamePlay->SendData(Ids::CheckResumeSessionRequest, request, net::BattleChannel);
  m_Guard.BeginQuietly(Ids::CheckResumeSessionRequest, {this, &SessionResume::GiveUp});
}

void SessionResume::OnCheckResumeSessionResponse(
    const engine::Shared<net::CheckResumeSessionResponse>& response) {
  // A reply that the guard is no longer waiting for is dropped, so it cannot open the battle after
  // GiveUp().
  if (!m_Guard.End(Ids::CheckResumeSessionRequest)) return;
  if (!response->Success) return GiveUp();
  m_ResumeSessionScreen->SetActive(true);
  ui::HideLoadingScreen();
  OpenBattleLayer(std::to_string(Session().SessionPort));
}

void SessionResume::GiveUp() {
  // The battle is given up before the callback, which starts loading the hall.
  GiveUpBattle();
  m_OnNoMatch.Take()();
}

}  // namespace hall
