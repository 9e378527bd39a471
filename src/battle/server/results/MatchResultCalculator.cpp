/*
 * Turns a player's tallies into points, a grade, rewards and a change of rating, driven by the
 * data tables. The constructor indexes conditions and point rewards by scoring entry, and the
 * later calculations only read these maps. Points by activity come first; their total, summed by
 * the caller, then selects the grade and enters the rating. The median of all humans and the
 * average of the party are separate steps whose results the caller passes to CalculateFinalMmr.
 */
#include "battle/server/results/MatchResultCalculator.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Log.h"
#include "net/protocol/shop/ShopEnums.h"

namespace battle::server {
namespace {

using data::GameConfigModel;
using engine::Shared;

// Bonuses of the same type add up: 20 and 30 give 50. A missing list gives 0, and boosters that
// have run out or have another kind of duration are skipped.
int32_t SumOfBoosters(const net::UserData& user, net::BoosterType type) {
  if (!user.UserBoosterList) return 0;
  int32_t sum = 0;
  for (const auto& booster : user.UserBoosterList) {
    if (!booster || net::BoosterType(booster->BoosterType) != type) continue;
    const auto duration = net::DurationType(booster->DurationType);
    const bool isKnown = duration == net::DurationType::Day || duration == net::DurationType::Match;
    if (isKnown && booster->RemainingTime > 0) sum += booster->BonusValue;
  }
  return sum;
}

}  // namespace

MatchResultCalculator::MatchResultCalculator() {
  // This pass must come before the rewards. It creates the entries of m_MatchRankTable, and the
  // second pass only fills entries that exist; in the reverse order each band would stay at 0
  // points.
  data::Tables().ForEachRow<data::ActivityTargetCondition>([this](const auto& row) {
    m_TargetConditionDict[row->ActivityDetailId].push_back(row);
    if (row->Key == data::TargetKey::Rank) m_MatchRankTable[row->ActivityDetailId] = 0;
  });
  data::Tables().ForEachRow<data::ActivityReward>([this](const auto& row) {
    if (row->Key != data::RewardKey::Point) return;
    m_RewardDict[row->ActivityDetailId] += row->RewardValue;
    const auto band = m_MatchRankTable.find(row->ActivityDetailId);
    if (band != m_MatchRankTable.end()) band->second = row->RewardValue;
  });
}

MatchResultCalculator::Scores MatchResultCalculator::CalculateMatchResultScore(
    const Performance& player) const {
  Scores scores;
  data::Tables().ForEachRow<data::ActivityDetail>([&](const auto& detail) {
    const auto conditions = m_TargetConditionDict.find(detail->Id);
    const auto points = m_RewardDict.find(detail->Id);
    // An entry without a positive ActionValue is skipped, which also keeps the division below from
    // dividing by zero.
    if (detail->ActionValue <= 0 || points == m_RewardDict.end()) return;
    const bool hasConditions = conditions != m_TargetConditionDict.end();
    for (const int32_t value : GetActivityValue(
             player, *detail, hasConditions ? conditions->second : ActivityConditions())) {
      // Each amount is divided and limited on its own. With an ActionValue of 100, two victims
      // with 250 and 90 count 2 and 0, not 3 for the sum of 340. A LimitAmount of 0 means no
      // limit.
      int32_t count = value / detail->ActionValue;
      if (detail->LimitAmount > 0) count = std::min(count, detail->LimitAmount);
      if (count > 0) scores[detail->ActivityId] += count * points->second;
    }
  });
  return scores;
}

Shared<data::Grade> MatchResultCalculator::GetPlayerGrade(int32_t totalScore, float playTime) {
  Shared<data::Grade> lowest;
  Shared<data::Grade> best;
  data::Tables().ForEachRow<data::Grade>([&](const auto& grade) {
    if (!lowest || grade->MinPoint < lowest->MinPoint) lowest = grade;
    // A MaxPoint below 1 means that the grade has no upper end.
    const bool qualifies = totalScore >= grade->MinPoint && playTime >= float(grade->MinPlaytime) &&
                           (grade->MaxPoint >= totalScore || grade->MaxPoint < 1);
    // Starting from -1 lets a grade with a MinPoint of 0 win. Among fitting grades the highest
    // MinPoint wins, and on a tie the first row. A player with enough points but too little play
    // time drops to a lower grade that fits, or to the lowest one.
    if (qualifies && grade->MinPoint > (best ? best->MinPoint : -1)) best = grade;
  });
  return best ? best : lowest;
}

// Goes through the reward rows, not through the items, so holding the same item three times still
// earns its row once.
std::vector<Shared<data::MatchReward>> MatchResultCalculator::GetMatchReward(
    int32_t totalScore, float playTime, std::span<const int32_t> equipmentList,
    std::span<const int32_t> itemList, int32_t onboardingStep) {
  const Shared<data::Grade> grade = GetPlayerGrade(totalScore, playTime);
  const GameConfigModel& config = GameConfigModel::I();
  const auto isEarned = [&](const data::MatchReward& row) {
    switch (row.ParamType) {
      case data::MatchRewardParamType::Grade:
        return grade && row.ParamId == grade->Id;
      case data::MatchRewardParamType::Equipment:
        return std::ranges::count(equipmentList, row.ParamId) > 0;
      case data::MatchRewardParamType::Item:
        // This one reward depends on the onboarding step and not on what the player carries.
        return row.RewardId == config.OnboardingQuest01OpenLootboxId
                   ? config.IsEnableOnboarding && config.OnboardingMatchRewardStep == onboardingStep
                   : std::ranges::count(itemList, row.ParamId) > 0;
    }
    return false;
  };
  std::vector<Shared<data::MatchReward>> rewards;
  data::Tables().ForEachRow<data::MatchReward>([&](const auto& row) {
    if (isEarned(*row)) rewards.push_back(row);
  });
  return rewards;
}

int32_t MatchResultCalculator::CalculateFinalMmr(int32_t rank, int32_t partyCount,
                                                 int32_t totalScore, float medianMmr,
                                                 float partyMmr) const {
  if (partyCount < 2) return 0;
  const auto bands = int32_t(m_MatchRankTable.size());
  // Maps the rank onto the number of bands, rounding down. With 10 bands and 20 parties, rank 7
  // becomes 3 and rank 20 becomes 10.
  const int32_t scaledRank = rank * bands / partyCount;
  std::optional<int32_t> placementPoints;
  data::Tables().ForEachRow<data::ActivityTargetCondition>([&](const auto& row) {
    // The first row that matches decides, so the order of the table matters where ranges overlap.
    // The lookup below finds its entry because the constructor made one for each row with a Rank
    // key.
    if (placementPoints || row->Key != data::TargetKey::Rank) return;
    if (!CheckActivityCondition(scaledRank, row->CompareType, row->TargetValue)) return;
    placementPoints = m_MatchRankTable.at(row->ActivityDetailId);
  });

  const GameConfigModel& config = GameConfigModel::I();
  const auto squared = [](int32_t value) { return float(value) * float(value); };
  float rankTerm = 0;
  if (bands >= 2 && placementPoints) {
    // A quadratic curve between Lmmr and Hmmr. With 10 bands, a scaled rank of 10 gives Lmmr, 4
    // adds 36/81 of the difference, and 1 adds all of it. At least two bands are needed, or the
    // divisor would be zero.
    const float rise =
        squared(scaledRank - bands) * (config.Hmmr - config.Lmmr) / squared(bands - 1);
    rankTerm = (config.Lmmr + rise) * config.Mmrs;
  } else {
    engine::LogWarning("The tables have no band of ranks for " + std::to_string(scaledRank));
  }
  // The cube keeps the sign and stresses large gaps. If Mwa were 0.01, a party 100 below the
  // median would gain 1 and one 200 below would gain 8; a party above the median loses in the same
  // way.
  const float gap = (medianMmr - partyMmr) * config.Mwa;
  // The points for the placement are taken off the total, because the rank already counts in
  // rankTerm.
  const float scoreTerm =
      (config.Smc * float(totalScore - placementPoints.value_or(0)) + config.Lmmr) * config.Mmro;
  const auto change = int32_t(std::nearbyint(gap * gap * gap + rankTerm + scoreTerm));
  return rank == 1 ? std::max(change, 0) : change;
}

float MatchResultCalculator::CalculateMedianOfAllPlayer(
    const engine::OrderedMap<int32_t, Shared<net::PartyGameData>>& parties) {
  std::vector<int32_t> ratings;
  for (const auto& [roomId, party] : parties) {
    for (const auto& member : party->UserGameDataList) {
      if (!member->Data->IsBot) ratings.push_back(member->Mmr);
    }
  }
  if (ratings.empty()) return 0;
  std::ranges::sort(ratings);
  // For an odd number both indexes meet in the middle. For an even number the two middle ratings
  // are averaged as whole numbers: 1200, 1300, 1400 and 1500 give 1350.
  return float((ratings[(ratings.size() - 1) / 2] + ratings[ratings.size() / 2]) / 2);
}

float MatchResultCalculator::CalculateAverageOfMemberParty(const net::PartyGameData& party) {
  float sum = 0;
  for (const auto& member : party.UserGameDataList) sum += float(member->Mmr);
  // The lower bound of 1 makes an empty party give 0 instead of dividing by zero.
  return sum / float(std::max(party.UserGameDataList.Count(), 1));
}

float MatchResultCalculator::CalculateEXpBooster(const net::UserData& user) {
  // Boosters of 50 percent in total give 1.5, and no booster gives 1, so the result can be
  // multiplied directly.
  return float(100 + SumOfBoosters(user, net::BoosterType::Exp)) / 100;
}

float MatchResultCalculator::CalculateDropRateBooster(const net::UserData& user) {
  return float(SumOfBoosters(user, net::BoosterType::DropRate));
}

}  // namespace battle::server
