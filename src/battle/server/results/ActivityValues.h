#pragma once

#include <span>
#include <vector>

#include "data/tables/ProgressionTables.h"

namespace battle {
struct DynamicStatistics;
}

namespace battle::server {

// What a player has done, as input for the scores.
struct Performance {
  const DynamicStatistics& Tallies;
  int32_t UserId = 0;
  int32_t Rank = 0;  // rank of the party
};

using ActivityConditions = std::span<const engine::Shared<data::ActivityTargetCondition>>;

bool CheckActivityCondition(int32_t left, data::ComparisonType compareType, int32_t right);

// The amounts that one scoring entry counts: one amount for each victim or revived player,
// otherwise a single sum or nothing.
std::vector<int32_t> GetActivityValue(const Performance& player, const data::ActivityDetail& detail,
                                      ActivityConditions conditions);

}  // namespace battle::server
