#pragma once

#include <optional>

#include "../supervisor/SupervisorPeer.h"
#include "LobbyFeature.h"
#include "net/protocol/lobby/GameMode.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {

// Has the supervisor run matches, knows who is in one, and credits the results.
class Matches : public LobbyFeature {
 public:
  struct Plan {
    std::vector<net::Shared<net::PartyGameData>> Parties;
    net::GameMode Mode;
    // For each player: the battle server takes players at this port, or the match has broken down.
    std::function<void(int32_t userId, uint16_t port)> OnStart;
    std::function<void(int32_t userId)> OnFailed;
  };

  double SecondsToGetReady = 2;  // The least time from finding a match to its start.
  float CountdownTime = 20;      // Seconds in the battle server's waiting area.

  explicit Matches(LobbyPeer& lobby);

  // Says how battle servers are started. Until then every match fails.
  void UseLauncher(BattleLauncher launcher);
  void Open(Plan plan);
  bool IsPlaying(int32_t userId) const { return m_MatchOf.contains(userId); }
  // The player is back, and the match goes on.
  void Release(int32_t userId);
  // The player wants another match, so the last one ends unless others are in it.
  void GiveUp(int32_t userId);
  // A party as the battle server wants it.
  net::Shared<net::PartyGameData> DescribeParty(
      int32_t partyId, const std::vector<int32_t>& members,
      net::EnterMode enterMode = net::EnterMode::Player) const;

  void Start() override;
  void Update() override;

 private:
  void OnCompleted(Player& player, const net::EmptyRequest& request);
  void OnJoin(Player& player, net::JoinLobbyResponse& response);
  void End(int32_t match, const Plan& plan, bool hasFailed);
  std::vector<int32_t> PlayersOf(int32_t match) const;
  void TellState(int32_t userId);

  std::optional<SupervisorPeer> m_Supervisor;
  std::map<int32_t, int32_t> m_MatchOf;      // by user id
  std::map<int32_t, int32_t> m_LastMatchOf;  // The same, also when the player is back.
  std::map<int32_t, int32_t> m_Orders;       // The supervisor's number of each match.
  int32_t m_LastMatch = 0;
};

}  // namespace peer
