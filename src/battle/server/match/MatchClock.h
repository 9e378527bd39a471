#pragma once

#include <functional>
#include <set>

#include "battle/server/match/MatchData.h"
#include "battle/server/players/PlayerChannel.h"
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

namespace engine {
class Component;
}
namespace net {
struct EmptyRequest;
struct MatchStartBroadcast;
}  // namespace net

namespace battle::server {

// Takes the match through its states, from waiting for players to the end of the process, and
// announces each state to everybody. The handlers of its events do the work of each state.
class MatchClock : public engine::Tracked {
 public:
  static constexpr float m_QuitDelayTime = 10;
  // The server gives up after this many seconds without a ready player, without permission to
  // start, or with results that nobody takes.
  static constexpr float LongestWait = 900;

  // In the order in which they are called. When the routine has ended, the parachute phase begins,
  // or the process ends because all players have left.
  std::function<engine::Routine()> AfterCountdown;
  std::function<bool()> HaveAllLeft;
  engine::Callback<> OnDrop;
  engine::Callback<> OnMatchStart;
  engine::Callback<> OnLanded;

  // During the match, clients get its time once in this many seconds, so that they notice a silent
  // line.
  static constexpr float Pulse = 1;
  // Seconds from the drop until everybody can act. Clients show the fall for at least this long.
  static float LandingTime();

  MatchClock(engine::Component& owner, MatchData& match, const Roster& roster);

  // Call it once, when the server accepts connections.
  void Start();
  void OnMatchStartBroadcast(const net::MatchStartBroadcast& start);
  // Before the parachute phase, call it after the user was removed from the number of players.
  void OnUserRemoved(int32_t userId);
  // Begins the countdown at once; does nothing unless the match is waiting.
  void StartMatch();
  // Ends the process, because nobody is left to play.
  void CallOff() const;
  // The process ends after m_QuitDelayTime, but not before this routine has ended.
  void EndMatch(engine::RoutineHandle results);

 private:
  engine::Routine CountMatchTime();
  engine::Routine CountDown(net::MatchTimeState state, float seconds);
  engine::Routine WaitAndQuit(engine::RoutineHandle results);
  void OnConfirmReadyRequest(const net::EmptyRequest& request, const Player& sender);
  bool CanMatchStart() const;
  void GiveUpWaiting() const;
  void ArmReadyLimit();
  void SetState(net::MatchTimeState state);
  void Announce(net::MatchTimeState state, float matchTime);

  engine::Component& m_Owner;
  MatchData& m_Match;
  const Roster& m_Roster;
  PlayerChannel m_GamePlay;
  float MatchCountdownTime = 0;
  bool m_AllowedToStart = false;
  int32_t m_TotalExpectedPlayer = 0;
  std::set<int32_t> m_ConfirmedReadyUserIdHashSet;
  double m_LimitConfirmReadyStateTime = -1;  // game time; -1 while nobody waits
};

}  // namespace battle::server
