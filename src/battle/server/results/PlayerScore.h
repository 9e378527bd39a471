#pragma once

#include <vector>

#include "battle/server/match/MatchParties.h"
#include "battle/server/results/MatchResultCalculator.h"

namespace net {
struct ResultPlayer;
struct UserEndMatchData;
}  // namespace net

namespace battle::server {

// How one player of a ranked party has done up to this moment, and the records that say so.
struct PlayerScore {
  Player Who;
  engine::Shared<net::UserGameData> Member;
  int32_t Rank = 0;
  int32_t Survival = 0;
  int32_t Combat = 0;
  int32_t Exploration = 0;
  int32_t GradeId = 0;
  int32_t MmrChange = 0;
  bool IsMvp = false;
  bool EarnsRewards = true;  // False in a custom match.
  std::vector<int32_t> EquipmentIds;
  std::vector<int32_t> RewardIds;
  int32_t RewardExp = 0;
  int32_t EarnedExp = 0;  // RewardExp with the player's boosters applied.

  engine::Shared<net::ResultPlayer> ToResultPlayer() const;
  // With the rating that the player has from now on.
  engine::Shared<net::UserEndMatchData> ToEndMatchData(int32_t mmr, int32_t totalRegister) const;
};

// Scores parties by their present Rank.
class Scoring {
 public:
  Scoring(const MatchData& match, const Roster& roster, const MatchParties& parties)
      : m_Match(match), m_Roster(roster), m_Parties(parties) {}

  // The members who have a character, in their order. The first with the most points is the MVP.
  std::vector<PlayerScore> Score(const net::PartyGameData& party) const;

 private:
  PlayerScore Score(const Player& player, const engine::Shared<net::UserGameData>& member,
                    const net::PartyGameData& party) const;

  const MatchData& m_Match;
  const Roster& m_Roster;
  const MatchParties& m_Parties;
  MatchResultCalculator m_MatchCalculator;
};

}  // namespace battle::server
