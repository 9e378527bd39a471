#pragma once

#include <unordered_map>
#include <unordered_set>

#include "battle/server/match/MatchParties.h"
#include "engine/core/Event.h"

namespace net {
struct EmptyRequest;
struct ResultBroadcast;
}  // namespace net

namespace battle::server {

class Scoring;
class SupervisorLink;
class VornBehaviorManager;

// Decides when a party is out and when the match is over, ranks the parties, and sends each its
// result. A party is out when none of its members is on its feet.
class Elimination : public engine::Tracked {
 public:
  // Once, after the last result has gone to players and observers.
  engine::Event<> OnGameOver;

  Elimination(MatchData& match, const Roster& roster, const MatchParties& parties,
              const Scoring& scoring, SupervisorLink& supervisor, VornBehaviorManager& behavior);

  // Follows the character's knock-downs and its death.
  void Watch(const Player& player);
  // Once a frame, after all that can hit.
  void Update();
  void CheckGameOver();
  bool IsOut(int32_t roomId) const { return m_Results.contains(roomId); }
  // For a player who was away when its party got its result.
  void RepeatResult(const Player& player);

 private:
  using Result = engine::Shared<net::ResultBroadcast>;

  void UpdateGameStateOnDead(engine::Ref<VornActorBase> victim, engine::Ref<VornActorBase> killer);
  void UpdateRemainingPlayer();
  std::vector<Player> MembersOf(const net::PartyGameData& party) const;
  bool AreHumansLeft() const;
  void EliminateThose(bool (*isBeaten)(const std::vector<Player>& members));
  void Eliminate(net::PartyGameData& party);
  void EndMatch();
  void OnResultInfo(net::PartyGameData& party);
  void OnResultLeaveRequest(const net::EmptyRequest& request, const Player& sender);
  Result NewResult(net::PartyGameData& party) const;

  MatchData& m_Match;
  const Roster& m_Roster;
  const MatchParties& m_Parties;
  const Scoring& m_Scoring;
  SupervisorLink& m_Supervisor;
  VornBehaviorManager& m_BehaviorManager;
  PlayerChannel m_GamePlay;
  PlayerChannel m_Result;
  std::unordered_map<int32_t, Result> m_Results;   // For each party that is out, by room id.
  Result m_ResultBroadcast;                        // The result that was built last.
  std::unordered_set<int32_t> m_TargetLeavedList;  // The users who have left early with a result.
  bool m_HasNewKnockDown = false;
  bool m_IsPartyLose = false;  // A check is running further up the stack.
};

}  // namespace battle::server
