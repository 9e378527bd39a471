/*
 * Ends the match on this client and leads the player to the hall or to the login. The exits share
 * EndMatch, which marks the match as over and closes the battle channel, and the involuntary ones
 * test that mark first, so that only the first cause is reported and shown. They then raise
 * OnAborted, hide the loading screen and open a panel whose callback changes the layer. A logout
 * comes in through a hook that outlives the single match and points to the latest MatchExit.
 */
#include "battleground/MatchExit.h"

#include <utility>

#include "battle/client/BattleLink.h"
#include "battleground/MatchState.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Application.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Enum.h"
#include "engine/text/RichText.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/util/OperationEvent.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/transport/Channels.h"
#include "net/transport/VornNetworkManager.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "social/party/OngoingMatch.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace battleground {

using battle::client::ClientModule;
using battle::client::Send;
using data::LocalizeSystem;
using Gameplay = net::Gameplay::Manager;
using Id = net::Gameplay::MessageId;

namespace {

// A logout runs each of its operations once and then removes it. This operation always serves the
// present match.
struct LogoutHook {
  // True while the operation is waiting in the logout list. It keeps a second match from adding
  // the operation again.
  bool IsAdded = false;
  // Set by each new MatchExit. It is empty when no match exists, so it needs a test before use.
  engine::Ref<MatchExit> Exit;
};

// Clears the flag first, since the operation is removed once it has run and the next match must
// add it again. Calls done in either case, with or without a match, so that the logout can go on.
void OnDisconnectFromDuplicateLogin(const framework::OperationEvent::Done& done) {
  LogoutHook& hook = engine::Local<LogoutHook>();
  hook.IsAdded = false;
  if (hook.Exit) {
    MatchExit::EndMatch();
    hook.Exit->OnAborted();
    framework::ZarnCacheSystem::GetCacheMemory<data::VornPartySetupCache>()->Reset();
  }
  done();
}

}  // namespace

MatchExit::MatchExit(const MatchState& state) : m_State(state) {
  battle::client::Listen<Gameplay>(Id::ForceQuitBroadcast, this, &MatchExit::OnForceQuit);
  // An assignment, not an addition: the newest match replaces the handler of the previous one.
  net::VornNetworkManager::I().OnMatchLost = {this, &MatchExit::OnMatchLost};
  LogoutHook& hook = engine::Local<LogoutHook>();
  hook.Exit = this;
  if (!std::exchange(hook.IsAdded, true)) {
    online::VornAuthenticationManager::I().OnLogoutOrDisconnected.Add(
        &OnDisconnectFromDuplicateLogin);
  }
}

// The state is set before the channel closes, so whatever reacts to the closing already finds the
// match over.
void MatchExit::EndMatch() {
  data::UserCache()->TimeState = net::MatchTimeState::MatchEnd;
  ClientModule()->Disconnect(net::BattleChannel);
}

// Works once per object, as m_IsLeaving is never cleared. A second press, or a panel closed after
// the player has left, does nothing.
void MatchExit::ReturnToCommunityHall() {
  if (std::exchange(m_IsLeaving, true)) return;
  // After Abort the channel is already closed, so no leave request is sent then.
  if (ClientModule()->IsConnected(net::BattleChannel))
    Send<Gameplay>(Id::UserLeaveRequest, net::EmptyRequest());
  // After a result, the party may already have called the player to the next match.
  if (!MatchState::IsOver()) social::OngoingMatch::Finish();
  social::OngoingMatch::Return();
  // Has to follow the steps above: it closes the channel that the leave request needs and sets the
  // state that decides about Finish.
  EndMatch();
  ui::OpenLayer(ui::HallLayer);
}

// Unlike Abort, it leads to the login and does not finish the ongoing match.
void MatchExit::OnClientDisconnect() {
  if (MatchState::IsOver()) return;
  ReportQuit();
  EndMatch();
  OnAborted();
  ui::HideLoadingScreen();
  ui::VornLayerErrorPanel::Tell(
      LocalizeSystem::Get("ERROR"),
      data::ErrorMessageSystem::I().Get(net::VornNetworkManager::NetworkClientDisconnect),
      &MatchExit::ReturnToLogin);
}

// The message in the record is a localization key, not the text itself.
void MatchExit::OnForceQuit(const net::DisconnectRequest& record) {
  Abort(LocalizeSystem::Get(record.DisconnectMessage));
}

// Several causes can come together, such as a refused registration and a lost server. The first
// one marks the match as over, and the others return here.
void MatchExit::Abort(const std::string& reason) {
  if (MatchState::IsOver()) return;
  ReportQuit();
  EndMatch();
  social::OngoingMatch::Finish();
  OnAborted();
  ui::HideLoadingScreen();
  // The reason is shown as plain text, so markup characters in it are escaped. The callback then
  // finds the match over and does not call Finish a second time.
  ui::VornLayerErrorPanel::Tell(LocalizeSystem::Get("ERROR"), engine::EscapeMarkup(reason),
                                {this, &MatchExit::ReturnToCommunityHall});
}

void MatchExit::OnMatchLost() {
  Abort(
      data::ErrorMessageSystem::I().Get(net::VornNetworkManager::NetworkHeadlessServerDisconnect));
}

// Type and map come from the registration answer. Before the first accepted one, they still have
// their initial values.
void MatchExit::ReportQuit() const {
  online::VornGameAnalytics::CombatQuit(engine::EnumText(m_State.m_MatchType), m_State.MapId, 0,
                                        false);
}

// Static, so the panel can call it without holding a MatchExit.
void MatchExit::ReturnToLogin() {
  framework::ZarnFramework::GetSystem<framework::VornControllerSystem>()
      ->SetIsAllowAdsLoadingScreen(false);
  ui::OpenStartLayer();
}

}  // namespace battleground
