#pragma once

#include <vector>

#include "battle/server/match/MatchParties.h"
#include "battle/server/results/MatchResultCalculator.h"

namespace net {
struct ResultPlayer;
struct UserEndMatchData;
}  // namespace net

namespace battle::server {

// A player's score at this moment, in a party that has its rank, and the network records made from
// it.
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
  bool EarnsRewards = true;  // false in a custom match
  std::vector<int32_t> EquipmentIds;
  std::vector<int32_t> RewardIds;
  int32_t RewardExp = 0;
  int32_t EarnedExp = 0;  // RewardExp with the player's boosters

  engine::Shared<net::ResultPlayer> ToResultPlayer() const;
  // The rating is the new one.
  engine::Shared<net::UserEndMatchData> ToEndMatchData(int32_t mmr, int32_t totalRegister) const;
};

// Calculates scores. A party's Rank must be up to date.
class Scoring {
 public:
  Scoring(const MatchData& match, const Roster& roster, const MatchParties& parties)
      : m_Match(match), m_Roster(roster), m_Parties(parties) {}

  // The scores of all members who have a character, in their order. The first member with the most
  // points is the MVP.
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
