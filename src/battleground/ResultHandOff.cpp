/*
 * Leads from the server's result message to a filled result screen in steps that call each other
 * back. The message handler ends the match and shows the banner; the end of the banner starts a
 * routine that loads the podium scene and then requests the screen, whose callback fills it.
 * m_Result keeps the record over these steps, since the later ones do not receive it. UnloadPodium
 * stands apart, for an exit that takes another way.
 */
#include "battleground/ResultHandOff.h"

#include "battle/client/BattleLink.h"
#include "battleground/MatchExit.h"
#include "battleground/MatchState.h"
#include "battleground/MatchView.h"
#include "battleground/hud/NoticesHud.h"
#include "battleground/hud/PartyHud.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Scene.h"
#include "framework/layers/ScreenSet.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "online/analytics/VornGameAnalytics.h"
#include "social/party/OngoingMatch.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/common/OpenLayer.h"
#include "ui/hud/party/VornLayerPartyBroadcast.h"
#include "ui/hud/result/TimeLineManager.h"
#include "ui/hud/result/VornLayerResult.h"

namespace battleground {

using battle::client::Listen;

ResultHandOff::ResultHandOff(const MatchState& state, MatchView& view, PartyHud& party,
                             framework::ScreenSet& screens)
    : m_State(state), m_View(view), m_Party(party), m_Screens(screens) {
  Listen<net::Result::Manager>(net::Result::MessageId::ResultBroadcast, this,
                               &ResultHandOff::OnResultBroadcast);
}

// A result is dropped once the match is over, while the own details are still unset, or if it has
// no list. None of the later steps then starts.
void ResultHandOff::OnResultBroadcast(const engine::Shared<net::ResultBroadcast>& record) {
  if (MatchState::IsOver() || !m_State.myDetail || !record->Data || !record->Data->ResultList)
    return;
  m_Result = record;
  // Null entries go first, because the loop below reads each player without a test. The shared
  // record itself is changed, so the result screen gets the shortened list too.
  std::erase(record->Data->ResultList.Items(), nullptr);
  MatchExit::EndMatch();
  social::OngoingMatch::Finish();
  social::PartySetupManager::I().SetFindMatchState(social::FindMatchState::Idle);
  OnResult(*record);
  ui::HideLoadingScreen();
  m_Party.PartyBroadcast().ShowMatchResult(*record, m_View.Freeze(),
                                           {this, &ResultHandOff::OnBannerEnded});

  // With own id 7 and results for 3, 7 and 9, only the entry of 7 raises OnOwnResult and reports
  // its score. If 7 is not in the list, neither happens.
  for (const auto& player : record->Data->ResultList) {
    if (player->UserId != m_State.myDetail->UserId) continue;
    OnOwnResult();
    online::VornGameAnalytics::CombatEnd("Game Session", m_State.MapId, player->GetOverallScore());
  }
}

void ResultHandOff::OnBannerEnded() {
  m_View.StartRoutine(LoadMatchResultScene());
}

// The screen is requested only after the scene has finished loading.
engine::Routine ResultHandOff::LoadMatchResultScene() {
  co_await engine::Scenes::Current().Load(ui::VornLayerResult::PodiumScene);
  m_Screens.Add("Result/VornLayerResult", framework::Shown, *this, &ResultHandOff::CallLayerResult);
}

void ResultHandOff::CallLayerResult(ui::VornLayerResult& screen) {
  screen.OnExit.Add(this, [this] { OnExit(); });
  m_Party.PartyBroadcast().SetFadeInFadeOut(false, 1);
  NoticesHud::ShowGameId("");
  // Must come before SetResult, which gets the id read back from the cache.
  data::UserCache()->SetUserId(m_State.myDetail->UserId);  // an observer had taken another's place
  screen.SetResult(m_Result->Data, data::UserCache()->UserId(), Materials);
  m_Social.Connect(screen, *m_Result, m_Screens);
  // Tests the screen at each call, as these events can come when it is gone.
  const auto follow = [screen = engine::Ref(&screen)] {
    if (screen) screen->ShowPartyMovedOn(social::HasNextMatch());
  };
  social::PartySetupManager& party = social::PartySetupManager::I();
  social::CustomModeManager& customRoom = social::CustomModeManager::I();
  // The events differ in their arguments, which are ignored: each one only makes the screen ask
  // HasNextMatch again.
  party.OnMatchFound.Add(this, [follow](int32_t) { follow(); });
  party.OnMatchStarted.Add(this, [follow](const auto&...) { follow(); });
  party.OnFindMatchCanceled.Add(this, follow);
  customRoom.OnCustomRoomFound.Add(this, [follow](int32_t) { follow(); });
  customRoom.OnCustomRoomFailed.Add(this, follow);
  // Covers a next match that was found before these handlers were added.
  follow();
  OnResultShown(screen, *m_Result);
}

// Does nothing if the scene is not loaded, so an exit need not know how far the result has come.
// The timeline is cleared while its scene still exists.
void ResultHandOff::UnloadPodium() {
  engine::Scenes& scenes = engine::Scenes::Current();
  if (!scenes.IsLoaded(ui::VornLayerResult::PodiumScene)) return;
  if (const auto podium = ui::TimeLineManager::Existing()) podium->Clear();
  scenes.Unload(ui::VornLayerResult::PodiumScene);
}

}  // namespace battleground
