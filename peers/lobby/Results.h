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

// The sums over an account's casual and ranked matches. The lobby hears only what a player has
// done in a match, so it gives points by rules of its own.
struct MatchResults {
  int32_t Matches = 0;
  int32_t Wins = 0;
  int32_t Kills = 0;
  int32_t Assists = 0;
  int32_t Deaths = 0;
  int32_t Mvps = 0;
  // The sums of the three kinds of points.
  int32_t Survival = 0;
  int32_t Combat = 0;
  int32_t Exploration = 0;
  int32_t LastRankedWin = 0;         // In Unix seconds; 0 for never.
  std::vector<int32_t> ClassCounts;  // The matches ended with each class, by its id.
  FIELDS(Matches, Wins, Kills, Assists, Deaths, Mvps, Survival, Combat, Exploration, LastRankedWin,
         ClassCounts)

  // A custom match reports no actions and changes nothing.
  void Add(const net::UserEndMatchData& result, bool isRanked);
  // The win rate in percent, or the points of an average match; 0 without any.
  double Score(net::ScoreType type) const;
  std::string ScoreText(net::ScoreType type) const;
  // Without what belongs to the ranked season.
  engine::Shared<net::UserScore> Describe() const;
};

// Finds the most valuable player of each party of one match.
class BestOfParty {
 public:
  explicit BestOfParty(std::vector<engine::Shared<net::PartyGameData>> parties)
      : m_Parties(std::move(parties)) {}

  // Returns the best member's user id when this was the party's last result, and otherwise 0. One
  // who has done nothing is not the best of anybody.
  int32_t Add(const net::UserEndMatchData& result);

 private:
  std::vector<engine::Shared<net::PartyGameData>> m_Parties;
  std::map<int32_t, double> m_Points;  // Each finished player's points, by user id.
};

}  // namespace peer
