/*
 * Takes the player into a match and out of it again. SetBattleAddress records the server for the
 * link and for OngoingMatch, OpenBattleLayer brings up the player's or the observer's layer, and
 * GiveUpBattle ends the connection and the match state.
 */
#include "hall/BattleConnection.h"

#include "battle/client/BattleLink.h"
#include "battleground/BattleLayer.h"
#include "data/cache/VornUserCache.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "online/requests/Requests.h"
#include "social/party/OngoingMatch.h"
#include "social/party/PartySetupManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/common/VornLayerBuildVersion.h"

namespace hall {

using framework::ZarnFramework;

void SetBattleAddress(const std::string& ip, uint16_t port) {
  battle::client::SetServerAddress(net::BattleAddress::Parse(ip), port);
  social::OngoingMatch::Enter(ip, port);
}

void OpenBattleLayer(const std::string& gameId) {
  // Either source is enough to make the player an observer.
  const bool isObserver = social::OngoingMatch::IsObserver() ||
                          data::UserCache()->PlayerState == net::EnterMode::Observer;
  // Copied into the callback, which can then hand it to the layer whenever the change runs it.
  const auto self = data::UserCache()->CurrentCharacterFullData()->Data;
  ZarnFramework::GetSystem<framework::VornControllerSystem>()->Change(
      isObserver ? battleground::ObserverLayer : battleground::PlayerLayer, false, false,
      [self](engine::Ref<framework::ZarnBaseLayer> layer) {
        if (const auto battle = layer.As<battleground::BattleLayer>()) battle->Init(self);
      });
  const auto version = ZarnFramework::GetSystem<framework::ZarnDialogSystem>()
                           ->FindTypeFirst("Prefab/Layer/Common/VornLayerBuildVersion")
                           .As<ui::VornLayerBuildVersion>();
  if (!version) return;
  version->SetGameId(gameId);
  version->DialogShow();
}

void GiveUpBattle() {
  online::ClientModule()->Disconnect(net::BattleChannel);
  social::OngoingMatch::Finish();
  social::PartySetupManager& party = social::PartySetupManager::I();
  const bool isStarted = party.GetFindMatchState() == social::FindMatchState::MatchStarted;
  // Finish comes first, so Exists tells whether a match is left after it. If one is, the state
  // stays MatchStarted; if not, it returns to Idle. Other states are not touched.
  if (isStarted && !social::OngoingMatch::Exists()) {
    party.SetFindMatchState(social::FindMatchState::Idle);
  }
  // The report names no match, so it would take the player out of the next one.
  if (!social::HasNextMatch()) social::OngoingMatch::Return();
}

}  // namespace hall
