#pragma once

#include <map>
#include <span>
#include <unordered_map>
#include <vector>

#include "battle/server/results/ActivityValues.h"
#include "engine/reflect/OrderedMap.h"
#include "net/protocol/gameplay/PartyGameData.h"

namespace battle::server {

// Calculates a player's result: points, grade, rewards and the change of the rating. It changes
// nothing.
class MatchResultCalculator {
 public:
  using Scores = std::map<int32_t, int32_t>;  // points by activity id

  MatchResultCalculator();

  Scores CalculateMatchResultScore(const Performance& player) const;
  // The lowest grade if no other fits; none if the table is empty. Play time is in seconds.
  static engine::Shared<data::Grade> GetPlayerGrade(int32_t totalScore, float playTime);
  static std::vector<engine::Shared<data::MatchReward>> GetMatchReward(
      int32_t totalScore, float playTime, std::span<const int32_t> equipmentList,
      std::span<const int32_t> itemList, int32_t onboardingStep);

  // The change of the rating in a ranked match. A win never lowers it.
  int32_t CalculateFinalMmr(int32_t rank, int32_t partyCount, int32_t totalScore, float medianMmr,
                            float partyMmr) const;
  // Bots are left out of the median, but they count in their party's average.
  static float CalculateMedianOfAllPlayer(
      const engine::OrderedMap<int32_t, engine::Shared<net::PartyGameData>>& parties);
  static float CalculateAverageOfMemberParty(const net::PartyGameData& party);

  static float CalculateEXpBooster(const net::UserData& user);       // a factor
  static float CalculateDropRateBooster(const net::UserData& user);  // percent

 private:
  std::unordered_map<int32_t, std::vector<engine::Shared<data::ActivityTargetCondition>>>
      m_TargetConditionDict;
  // Both by the id of the scoring entry: the points for one count, and the points for each range of
  // ranks.
  std::unordered_map<int32_t, int32_t> m_RewardDict;
  std::unordered_map<int32_t, int32_t> m_MatchRankTable;
};

}  // namespace battle::server
