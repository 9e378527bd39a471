#pragma once

#include <cstdint>
#include <vector>

#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/social/LeaderboardRecords.h"

namespace net {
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

}  // namespace peer
