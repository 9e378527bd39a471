#pragma once

#include <unordered_map>

#include "battle/server/match/MatchParties.h"
#include "engine/core/Event.h"

namespace net {
struct EmptyRequest;
struct ResultBroadcast;
}  // namespace net

namespace battle::server {

struct PlayerScore;
class Scoring;
class SupervisorLink;
class VornBehaviorManager;

// Decides when a party is eliminated and when the match is over, ranks the parties, and sends each
// party its result. A party is eliminated when none of its members is standing.
class Elimination : public engine::Tracked {
 public:
  // Raised once, after the last result was sent to players and observers.
  engine::Event<> OnGameOver;

  Elimination(MatchData& match, const Roster& roster, const MatchParties& parties,
              const Scoring& scoring, SupervisorLink& supervisor, VornBehaviorManager& behavior);

  // Follows the character's knock-downs and its death.
  void Watch(const Player& player);
  // Call it once a frame, after everything that can cause damage.
  void Update();
  void CheckGameOver();
  bool IsOut(int32_t roomId) const { return m_Results.contains(roomId); }
  // For a user who was disconnected when the result was sent.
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
  void OnResultInfo(const net::PartyGameData& party, const Result& result,
                    const std::vector<PlayerScore>& scores);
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
  std::unordered_map<int32_t, Result> m_Results;       // for each eliminated party, by room id
  Result m_ResultBroadcast;                            // last result that was built
  std::unordered_map<int32_t, Result> m_EarlyResults;  // for dead users who left, and observers
  bool m_HasNewKnockDown = false;
  bool m_IsPartyLose = false;  // a check is running further up the stack
};

}  // namespace battle::server
