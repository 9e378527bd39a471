#pragma once

#include <map>
#include <set>
#include <vector>

#include "battle/server/players/PlayerChannel.h"
#include "engine/core/Event.h"

namespace net {
struct EmptyRequest;
}

namespace battle::server {

class SupervisorLink;
class VornBehaviorManager;
struct MatchData;

// Tracks the users' connections. A user without a connection keeps the character and the place in
// the match, and may register again. The loss counts as a disconnect only if the user is not back
// within the time limit.
class Connections : public engine::Tracked {
 public:
  // A player's fingers have left the screen without the client telling so.
  engine::Event<const Player&> OnLetGo;
  // A player has disconnected during play.
  engine::Event<> OnPlayerGone;

  Connections(const MatchData& match, Roster& roster, SupervisorLink& supervisor,
              VornBehaviorManager& behavior);

  void OnUserRegister(const Player& player);
  // Ends what the player does only as long as something is held: walking and charging.
  void LetGo(const Player& player);
  // Once a frame.
  void Update(float seconds);
  // Users who have chosen to leave and are gone.
  std::vector<int32_t> UsersWhoLeft() const;
  // True if players have registered, and none of them is connected or may still return after a lost
  // connection.
  bool HaveAllLeft() const;

 private:
  void OnUserDisconnect(const net::SystemAddress& address);
  void OnUserConnectionLost(const net::SystemAddress& address);
  void OnUserLeaveRequest(const net::EmptyRequest& request, const Player& sender);
  void Detach(const Player& player);
  void CountDisconnect(int32_t userId);
  void CloseConnection(int32_t userId);
  void UpdateUserDetail(net::UserFullDetail& detail, float seconds);

  const MatchData& m_Match;
  Roster& m_Roster;
  SupervisorLink& m_Supervisor;
  VornBehaviorManager& m_BehaviorManager;
  PlayerChannel m_GamePlay;
  // All players except bots, which have no connection and are never idle.
  std::set<int32_t> m_Humans;
  std::set<int32_t> m_Leavers;  // Users who have announced that they leave.
  std::map<int32_t, double> m_ConnectionLostUserIdDict;  // The unscaled time of each loss.
};

}  // namespace battle::server
