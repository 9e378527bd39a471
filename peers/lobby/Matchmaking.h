#pragma once

#include <vector>

#include "LobbyFeature.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/lobby/RoomRecords.h"

namespace peer {

// Collects parties that search for the same kind of match for a few seconds, and then starts a
// match for them. The battle server adds bots. Ranked matches are for parties with similar ratings:
// the longer two parties have waited, the more theirs may differ.
class Matchmaking : public LobbyFeature {
 public:
  // How long the first party waits for others, and how long it waits if nobody else is in the
  // lobby.
  double SecondsToGather = 3;
  double SecondsAlone = 0.5;
  // How long a ranked party waits at most if the ratings of all others differ too much.
  double SecondsForRating = 20;

  explicit Matchmaking(LobbyPeer& lobby);

  static net::ZarnMatchType TypeOf(const net::GameMode& mode);
  void Start() override;
  void Update() override;
  // Sends everybody who is in the hall to a match that was ordered from another supervisor. Returns
  // the number of players.
  int SendAllTo(uint16_t port);

 private:
  struct Search {
    std::vector<int32_t> Members;
    net::GameMode Mode;
    double Since = 0;
  };

  // Who already has a match is told about it again.
  void Find(Player& player, const net::FindMatchRequest& request);
  net::EmptyResponse Enqueue(const Player& player, const net::FindMatchRequest& request);
  net::CancelFindMatchResponse Cancel(Player& player, const net::CancelFindMatchRequest& request);
  // Cancels the player's search and informs the party.
  void CallOff(int32_t userId);
  bool IsAnybodyIdle() const;
  bool IsReady(const Search& search) const;
  // Whether both want the same kind of match and accept each other's rating by now.
  bool CanMeet(const Search& one, const Search& other) const;
  float RatingOf(const Search& search) const;
  // Starts a match for the party and all others that it can meet.
  void OpenMatchFor(const Search& party);

  std::vector<Search> m_Searches;  // the oldest first
};

}  // namespace peer
