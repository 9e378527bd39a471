#include "battleground/ResultHandOff.h"

#include "battle/client/BattleLink.h"
#include "battleground/MatchExit.h"
#include "battleground/MatchState.h"
#include "battleground/MatchView.h"
#include "battleground/hud/NoticesHud.h"
#include "battleground/hud/PartyHud.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Scene.h"
#include "framework/layers/ScreenSet.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "net/protocol/player/UserFullData.h"
#include "net/protocol/social/FriendRecords.h"
#include "net/transport/Channels.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/common/OpenLayer.h"
#include "ui/hud/party/VornLayerPartyBroadcast.h"
#include "ui/hud/result/TimeLineManager.h"
#include "ui/hud/result/VornLayerResult.h"

namespace battleground {

using battle::client::Listen;
using battle::client::Send;
using Friends = net::FriendSystem::Manager;
using FriendId = net::FriendSystem::MessageId;

ResultHandOff::ResultHandOff(const MatchState& state, MatchView& view, PartyHud& party,
                             framework::ScreenSet& screens)
    : m_State(state), m_View(view), m_Party(party), m_Screens(screens) {
  Listen<net::Result::Manager>(net::Result::MessageId::ResultBroadcast, this,
                               &ResultHandOff::OnResultBroadcast);
}

void ResultHandOff::OnResultBroadcast(const engine::Shared<net::ResultBroadcast>& record) {
  if (MatchState::IsOver() || !m_State.myDetail || !record->Data || !record->Data->ResultList)
    return;
  m_Result = record;
  std::erase(record->Data->ResultList.Items(), nullptr);
  MatchExit::EndMatch();
  MatchExit::ForgetSession();
  OnResult(*record);
  ui::HideLoadingScreen();
  m_View.Freeze();
  m_Party.PartyBroadcast().ShowMatchResult(*record, {this, &ResultHandOff::OnBannerEnded});

  for (const auto& player : record->Data->ResultList) {
    if (player->UserId != m_State.myDetail->UserId) continue;
    online::VornGameAnalytics::CombatEnd("Game Session", m_State.MapId, player->GetOverallScore());
  }
}

void ResultHandOff::OnBannerEnded() {
  m_View.StartRoutine(LoadMatchResultScene());
}

engine::Routine ResultHandOff::LoadMatchResultScene() {
  co_await engine::Scenes::Current().Load(ui::VornLayerResult::PodiumScene);
  Listen<Friends>(FriendId::FriendListResponse, this, &ResultHandOff::OnFriendListResponse);
  Listen<Friends>(FriendId::SendFriendResponse, this, &ResultHandOff::OnSendFriendResponse);
  Send<Friends>(FriendId::FriendSystemRequest, net::FriendListRequest(), net::LobbyChannel);
  m_Screens.Add("Result/VornLayerResult", framework::Shown, *this, &ResultHandOff::CallLayerResult);
}

void ResultHandOff::CallLayerResult(ui::VornLayerResult& screen) {
  m_LayerResultTeam = &screen;
  screen.OnExit.Add(this, [this] { OnExit(); });
  screen.OnSendFriendRequest.Add(this, &ResultHandOff::SendFriendRequest);
  m_Party.PartyBroadcast().SetFadeInFadeOut(false, 1);
  NoticesHud::ShowGameId("");
  screen.SetResult(m_Result->Data, data::UserCache()->UserId(), Materials);
  OnResultShown(screen, *m_Result);
}

void ResultHandOff::OnFriendListResponse(const net::FriendListResponse& response) {
  const auto& account = data::UserCache()->CurrentCharacterFullData();
  if (!account || !account->Data) return;
  auto& friends = account->Data->UserFriendsList;
  friends = friends.New();
  for (const auto& list : {response.Friends, response.FriendsOnLine}) {
    if (list) friends.AddRange(list);
  }
  if (m_LayerResultTeam) m_LayerResultTeam->UpdateFriendButtons();
}

void ResultHandOff::SendFriendRequest(int32_t userId) {
  net::SendFriendRequest request;
  request.UserId = userId;
  Send<Friends>(FriendId::SendFriendRequest, request, net::LobbyChannel);
}

void ResultHandOff::OnSendFriendResponse(const net::SendFriendResponse&) {
  OnToast(data::LocalizeSystem::Get("SEND_FRIEND_REQUEST"));
}

void ResultHandOff::UnloadPodium() {
  engine::Scenes& scenes = engine::Scenes::Current();
  if (!scenes.IsLoaded(ui::VornLayerResult::PodiumScene)) return;
  if (const auto podium = ui::TimeLineManager::Existing()) podium->Clear();
  scenes.Unload(ui::VornLayerResult::PodiumScene);
}

}  // namespace battleground
