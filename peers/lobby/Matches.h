#pragma once

#include <optional>

#include "../supervisor/SupervisorPeer.h"
#include "LobbyFeature.h"
#include "net/protocol/lobby/GameMode.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {

// Lets the supervisor run the matches, knows which players are in one, and credits their results.
class Matches : public LobbyFeature {
 public:
  struct Plan {
    std::vector<net::Shared<net::PartyGameData>> Parties;
    net::GameMode Mode;
    // Called for each player. OnFound: the match is being prepared. OnStart: the battle server is
    // ready at this address, which contains the player's own key. OnFailed: the match has failed.
    // The first two are called again for a player who may not have heard of it.
    std::function<void(int32_t userId)> OnFound;
    std::function<void(int32_t userId, const std::string& address, uint16_t port)> OnStart;
    std::function<void(int32_t userId)> OnFailed;
  };

  // A map with fewer places, and the number of matches until an account is no longer new.
  static constexpr int32_t MapOfFirstMatches = 2;
  static constexpr int32_t FirstMatches = 5;

  double SecondsToGetReady = 2;  // the shortest time between finding a match and its start
  float CountdownTime = 20;      // seconds in the waiting area of the battle server

  explicit Matches(LobbyPeer& lobby);

  // Sets how battle servers are started, and returns their supervisor. Without this, every match
  // fails.
  SupervisorPeer& UseLauncher(BattleLauncher launcher);
  void Open(Plan plan);
  // Returns the row of WorldMap for the match. Casual matches have fewer opponents if one of the
  // players is new.
  int32_t MapFor(const Plan& plan) const;
  // True from the time when a match is found, as long as it would take the player.
  bool IsPlaying(int32_t userId) const { return m_MatchOf.contains(userId); }
  // The player leaves the hall for this match. 0 is one that was ordered by hand.
  void SendOut(int32_t userId, int32_t match = 0);
  // For how many seconds the player has been away from the hall because of a match. This includes
  // reading the result. None in the hall.
  std::optional<double> SecondsAway(int32_t userId) const;
  // Tells the player about the match that was found or has started.
  void Announce(int32_t userId) const;
  // Returns a party in the format for the battle server.
  net::Shared<net::PartyGameData> DescribeParty(
      int32_t partyId, const std::vector<int32_t>& members,
      net::EnterMode enterMode = net::EnterMode::Player) const;

  void Start() override;
  void Update() override;

 private:
  struct Match {
    Plan Planned;
    int32_t Order = 0;                         // the supervisor's id
    std::map<int32_t, std::string> Addresses;  // by user id, with the player's key
    uint16_t Port = 0;                         // 0 until the start
  };

  struct Visit {
    int32_t Match = 0;
    double Since = 0;
  };

  void OnCompleted(Player& player, const net::EmptyRequest& request);
  // The player is in the hall again. There may already be the next match.
  void TakeBack(int32_t userId);
  uint8_t StateOf(int32_t userId) const;
  void OnJoin(Player& player, net::JoinLobbyResponse& response);
  // If all players have left many matches, cancels the oldest of these.
  void CancelAbandoned();
  // Does nothing and returns false if the player has a result or another match by now.
  bool ReleaseFrom(int32_t match, int32_t userId);
  void TellThatThereIsNone(int32_t userId);
  void End(int32_t match, bool hasFailed);
  std::vector<int32_t> PlayersOf(int32_t match) const;
  void TellState(int32_t userId);

  std::optional<SupervisorPeer> m_Supervisor;
  std::map<int32_t, int32_t> m_MatchOf;      // by user id
  std::map<int32_t, Visit> m_VisitOf;        // by user id, of those who are away from the hall
  std::map<int32_t, int32_t> m_LastMatchOf;  // also contains players who have returned
  std::map<int32_t, Match> m_Matches;
  int32_t m_LastMatch = 0;
};

}  // namespace peer
