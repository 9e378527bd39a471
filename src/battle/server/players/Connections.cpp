/*
 * Follows each user from registering to leaving and decides when a missing connection becomes a
 * final disconnect. A proper disconnect is counted at once; a lost connection is first noted with
 * its time, and Update counts it when the time limit has passed, unless OnUserRegister has removed
 * the entry before. Both ways go through Detach, which unmaps the user and stops the character,
 * and then CountDisconnect, which informs the supervisor and the behavior manager. Update also
 * keeps the connection and idle times, and the behavior manager forces users out through
 * CloseConnection.
 */
#include "battle/server/players/Connections.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/server/match/MatchData.h"
#include "battle/server/match/SupervisorLink.h"
#include "battle/server/players/VornBehaviorManager.h"
#include "battle/world/movement/NavigationSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/lobby/LobbyRecords.h"
#include "net/transport/ZarnUdpRakNetServerModule.h"

namespace battle::server {

using net::MatchTimeState;
using Message = net::Gameplay::MessageId;

Connections::Connections(const MatchData& match, Roster& roster, SupervisorLink& supervisor,
                         VornBehaviorManager& behavior)
    : m_Match(match),
      m_Roster(roster),
      m_Supervisor(supervisor),
      m_BehaviorManager(behavior),
      m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem) {
  ServerModule().OnClientDisconnect.Add(this, &Connections::OnUserDisconnect);
  ServerModule().OnClientConnectionLost.Add(this, &Connections::OnUserConnectionLost);
  behavior.OnForceQuit = {this, &Connections::CloseConnection};
  // Accepted also from observers and falling characters, whom the default of Listen would turn
  // away.
  m_GamePlay.Listen(Message::UserLeaveRequest, this, &Connections::OnUserLeaveRequest,
                    PlayerChannel::From::Everybody);
}

void Connections::OnUserRegister(const Player& player) {
  player.Detail->IsNetworkConnected = true;
  player.Detail->IdleTime = 0;
  // Coming back cancels both the pending loss and an announced departure. Otherwise Update would
  // still count the old loss, and the next one would be final at once.
  m_ConnectionLostUserIdDict.erase(player.UserId);
  m_Leavers.erase(player.UserId);
  // Bots have no real address and observers have no character, so neither are added to the human
  // players.
  if (!player.Address.IsReal() || !player.Actor) return;
  m_Humans.insert(player.UserId);
  m_BehaviorManager.OnUserRegister(player.UserId);
}

void Connections::OnUserDisconnect(const net::SystemAddress& address) {
  const std::optional<Player> player = m_Roster.FindSender(address);
  if (!player) return;
  engine::LogMessage(engine::Format("User {0} has disconnected", player->UserId));
  Detach(*player);
  CountDisconnect(player->UserId);
}

void Connections::OnUserConnectionLost(const net::SystemAddress& address) {
  const std::optional<Player> player = m_Roster.FindSender(address);
  if (!player) return;
  // Whoever has said goodbye will not return.
  if (m_Leavers.contains(player->UserId)) return OnUserDisconnect(address);
  engine::LogMessage(engine::Format("User {0} has lost the connection", player->UserId));
  Detach(*player);
  m_ConnectionLostUserIdDict[player->UserId] = engine::Time::UnscaledNow();
}

void Connections::OnUserLeaveRequest(const net::EmptyRequest&, const Player& sender) {
  m_BehaviorManager.OnUserLeave(sender.UserId, m_Match.TimeState);
  // This only notes the intention; the user counts as gone when the connection has ended.
  m_Leavers.insert(sender.UserId);
}

void Connections::Detach(const Player& player) {
  m_Roster.Unmap(player.UserId);
  player.Detail->IsNetworkConnected = false;
  LetGo(player);
}

void Connections::LetGo(const Player& player) {
  if (!player.Actor) return;
  if (player.Actor->IsMoving)
    framework::ZarnFramework::GetSystem<NavigationSystem>()->MoveActor(player.UserId, {}, true);
  OnLetGo(player);
}

void Connections::CountDisconnect(int32_t userId) {
  // Comes before the check for a character, so that users without one are reported too.
  m_Supervisor.TellMatchCompleted(userId);
  const std::optional<Player> player = m_Roster.Find(userId);
  if (!player || !player->Actor) return;
  if (m_Match.TimeState == MatchTimeState::MatchStart) OnPlayerGone();
  if (player->IsAlive()) m_BehaviorManager.OnUserDisconnect(userId, m_Match.TimeState);
}

void Connections::CloseConnection(int32_t userId) {
  engine::LogMessage(engine::Format("User {0} is forced out for standing idle", userId));
  m_Supervisor.TellMatchCompleted(userId);
  net::DisconnectRequest notice;
  notice.DisconnectMessage = "IDLE_FORCE_QUIT";
  // The notice must go out before the connection is closed, because Send skips users without one.
  m_GamePlay.Send(Message::ForceQuitBroadcast, userId, notice);
  if (m_Roster.IsConnected(userId)) ServerModule().CloseConnection(m_Roster.GetUserAddress(userId));
}

void Connections::Update(float seconds) {
  if (m_Match.TimeState == MatchTimeState::Parachute ||
      m_Match.TimeState == MatchTimeState::MatchStart) {
    for (const int32_t userId : m_Humans) {
      const auto* detail = m_Roster.Cache().UserDetailDict.Find(userId);
      if (detail != nullptr && !(*detail)->IsDead) UpdateUserDetail(**detail, seconds);
    }
  }

  // A loss at or before this time is final. With a limit of 30 seconds and a clock of 100, this is
  // 70: a loss at 75 keeps waiting, and one at 70 is counted.
  const double limit = engine::Time::UnscaledNow() - data::GameConfigModel::I().ReconnectTimeLimit;
  for (auto lost = m_ConnectionLostUserIdDict.begin(); lost != m_ConnectionLostUserIdDict.end();) {
    // Copies the entry and steps on before the erase, which invalidates only the iterator of the
    // erased entry.
    const auto [userId, since] = *lost++;
    if (since > limit) continue;
    m_ConnectionLostUserIdDict.erase(userId);
    engine::LogMessage(engine::Format("User {0} has not come back", userId));
    CountDisconnect(userId);
  }
}

std::vector<int32_t> Connections::UsersWhoLeft() const {
  std::vector<int32_t> users(m_Leavers.begin(), m_Leavers.end());
  std::erase_if(users, [this](int32_t userId) { return m_Roster.IsConnected(userId); });
  return users;
}

bool Connections::HaveAllLeft() const {
  // Without the check for empty, none_of would report that all have left before anybody has come.
  return !m_Humans.empty() && std::ranges::none_of(m_Humans, [this](int32_t userId) {
    return m_Roster.IsConnected(userId) || m_ConnectionLostUserIdDict.contains(userId);
  });
}

void Connections::UpdateUserDetail(net::UserFullDetail& detail, float seconds) {
  (detail.IsNetworkConnected ? detail.ConnectTime : detail.DisconnectTime) += seconds;
  detail.WasAway = !detail.IsNetworkConnected;
  // A player who has announced to leave before the match, but is still connected, counts again.
  if (detail.IsNetworkConnected) m_BehaviorManager.OnUserRegister(detail.Data->UserId);
  const CharacterRef actor = m_Roster.GetUserActor(detail.Data->UserId);
  // Before the landing nobody can walk.
  if (!actor || actor->IsMoving || actor->ActorStatistics().IsSpar) {
    detail.IdleTime = 0;
    return;
  }
  // Grows only while the character stands still: two frames of 0.5 seconds add 1 second, and a
  // single step sets it back to 0.
  detail.IdleTime += seconds;
  m_BehaviorManager.CheckUserIdle(detail);
}

}  // namespace battle::server
