/*
 * Leads the party from a found match to the battle server: a wait for the start, a scene with
 * emotes and a moving camera, attempts to connect, and the change to the battle layer. m_IsLocked
 * holds from the found match until the battle opens or Release undoes everything. m_NextAttempt
 * keeps the current timer or routine, so a new stage must stop the old one first.
 */
#include "hall/MatchHandOff.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/animation/Tween.h"
#include "engine/graphics/Camera.h"
#include "framework/sound/AlertManager.h"
#include "hall/BattleConnection.h"
#include "hall/HallHud.h"
#include "hall/HallMessages.h"
#include "hall/HallScene.h"
#include "hall/LobbyConnection.h"
#include "hall/PartyStage.h"
#include "net/transport/VornNetworkManager.h"
#include "online/requests/Requests.h"

namespace hall {
namespace {

constexpr float SecondsToStart = 120;  // a battle server waits as long for its match
constexpr float EmoteSeconds = 5;
constexpr float PanReach = 0.9F;  // metres to either side of the stage's middle
constexpr float PanSeconds = 7;
constexpr int MaxHeadlessConnectionRetry = 10;
constexpr float HeadlessRetryDelay = 1.5F;

}  // namespace

void MatchHandOff::OnSetMatchFound() {
  // A repeated notice does not start the wait again.
  if (!std::exchange(m_IsLocked, true)) AwaitStart();
  framework::AlertManager::I().PlayAlertEffect(framework::UniversalSoundName::None, true);
  m_Hud.HideForFoundMatch();
}

void MatchHandOff::AwaitStart() {
  m_NextAttempt = m_Host.CallAfter(SecondsToStart, [this] {
    // If the lobby is away after the 120 seconds, another 120 begin, and so on until it is
    // connected.
    m_Lobby.IsConnected() ? ShowFailure() : AwaitStart();  // without the lobby, nothing is known
  });
}

void MatchHandOff::SetMatchStarted(const std::string& ip, uint16_t port, uint16_t) {
  m_IsLocked = true;
  if (!m_Stage.IsOpen()) m_Hud.SwitchUiToLobby();
  m_Hud.HideForStartedMatch();
  UsePanCamera(true);
  // Stops the wait for the start, which would otherwise report a failure during the match.
  EndAttempts();
  m_NextAttempt = m_Host.StartRoutine(PlayLoadingScreen(ip, port));
}

void MatchHandOff::Release() {
  // GoToGameMode has cleared the lock by the time a battle opens, so a later call does not give up
  // that battle.
  if (!std::exchange(m_IsLocked, false)) return;
  m_EmoteRoutine.Stop();
  EndAttempts();
  GiveUpBattle();
  UsePanCamera(false);
  m_Hud.ShowAfterMatch();
  OnReleased();
}

void MatchHandOff::UsePanCamera(bool isUsed) const {
  engine::Object& camera = m_Scene.PanCamera->GetObject();
  m_Scene.LobbyCamera->SetEnabled(!isUsed);
  camera.SetActive(isUsed);
  // A running pan must end before the camera is put back, or it would go on moving it. The new one
  // then goes from x = -0.9 to 0.9 in 7 seconds.
  engine::Tween::StopAll(&camera);
  if (!isUsed) return;
  engine::Vector3 place = camera.LocalPosition();
  place.x = -PanReach;
  camera.SetLocalPosition(place);
  engine::Tween::MoveLocal(&camera, {PanReach, place.y, place.z}, PanSeconds);
}

engine::Routine MatchHandOff::PlayLoadingScreen(std::string ip, uint16_t port) {
  m_EmoteRoutine = m_Host.StartRoutine(m_Stage.PlayEmote());
  co_await engine::Seconds(EmoteSeconds);
  SetBattleAddress(ip, port);
  m_HeadlessConnectionRetryCount = 0;
  ConnectToHeadlessServer();
}

void MatchHandOff::ConnectToHeadlessServer() {
  // The count starts at 0 and grows with each failure, so there are 11 attempts: the first and 10
  // retries. With 1.5 seconds after each, the error appears after at least 16.5 seconds.
  if (m_HeadlessConnectionRetryCount > MaxHeadlessConnectionRetry) return ShowFailure();
  const auto connections = online::ClientModule();
  if (connections->IsConnected(net::BattleChannel)) return GoToGameMode();
  connections->Connect(net::BattleChannel, {this, &MatchHandOff::GoToGameMode},
                       {this, &MatchHandOff::OnConnectFailed});
}

void MatchHandOff::OnConnectFailed() {
  ++m_HeadlessConnectionRetryCount;
  m_Lobby.ShowReconnectScreen(true);
  m_NextAttempt = m_Host.CallAfter(HeadlessRetryDelay, [this] { ConnectToHeadlessServer(); });
}

void MatchHandOff::ShowFailure() {
  m_Lobby.ShowReconnectScreen(false);
  constexpr int32_t Unreachable = net::VornNetworkManager::NetworkHeadlessServerDisconnect;
  m_ErrorId = m_Messages.ShowError(data::LocalizeSystem::Get("ERROR"),
                                   data::ErrorMessageSystem::I().Get(Unreachable),
                                   {this, &MatchHandOff::GiveUp});
}

void MatchHandOff::EndAttempts() {
  // Also ends PlayLoadingScreen if it is still in its five seconds, so it no longer goes on to
  // connect.
  m_NextAttempt.Stop();
  m_Lobby.ShowReconnectScreen(false);
  m_Messages.CloseError(m_ErrorId);
}

void MatchHandOff::GoToGameMode() {
  m_EmoteRoutine.Stop();
  m_IsLocked = false;  // from here on the match is the battle client's
  OpenBattleLayer("");
}

void MatchHandOff::GiveUp() {
  // Comes first, so the display and the cameras are restored before the handlers of OnGivenUp run.
  Release();
  OnGivenUp();
}

}  // namespace hall
