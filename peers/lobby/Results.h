#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/social/LeaderboardRecords.h"

namespace net {
struct PartyGameData;
struct UserEndMatchData;
struct UserScore;
}  // namespace net

namespace peer {

// The totals of an account's casual and ranked matches. The battle servers only report what a
// player has done, so the points are computed here.
struct MatchResults {
  int32_t Matches = 0;
  int32_t Wins = 0;
  int32_t Kills = 0;
  int32_t Assists = 0;
  int32_t Deaths = 0;
  int32_t Mvps = 0;
  // The totals of the three kinds of points.
  int32_t Survival = 0;
  int32_t Combat = 0;
  int32_t Exploration = 0;
  int32_t LastRankedWin = 0;         // in Unix seconds; 0: never
  std::vector<int32_t> ClassCounts;  // matches that ended with each class, by class id
  FIELDS(Matches, Wins, Kills, Assists, Deaths, Mvps, Survival, Combat, Exploration, LastRankedWin,
         ClassCounts)

  // Custom matches report no actions, so they change nothing.
  void Add(const net::UserEndMatchData& result, bool isRanked);
  // Returns the win rate in percent, or the average points per match. 0 without any matches.
  double Score(net::ScoreType type) const;
  std::string ScoreText(net::ScoreType type) const;
  // The values of the ranked season are missing in the result.
  engine::Shared<net::UserScore> Describe() const;
};

// Finds the most valuable player of each party of one match.
class BestOfParty {
 public:
  explicit BestOfParty(std::vector<engine::Shared<net::PartyGameData>> parties)
      : m_Parties(std::move(parties)) {}

  // If this was the last missing result of a party, returns the user id of its best member.
  // Otherwise, and if nobody has done anything, returns 0.
  int32_t Add(const net::UserEndMatchData& result);

 private:
  std::vector<engine::Shared<net::PartyGameData>> m_Parties;
  std::map<int32_t, double> m_Points;  // the points of each player who has finished, by user id
};

}  // namespace peer
