#pragma once

#include <span>
#include <vector>

#include "data/tables/ProgressionTables.h"

namespace battle {
struct DynamicStatistics;
}

namespace battle::server {

// What is scored of one player.
struct Performance {
  const DynamicStatistics& Tallies;
  int32_t UserId = 0;
  int32_t Rank = 0;  // The party's place.
};

using ActivityConditions = std::span<const engine::Shared<data::ActivityTargetCondition>>;

bool CheckActivityCondition(int32_t left, data::ComparisonType compareType, int32_t right);

// The raw amounts that one scoring entry counts: one for each victim or revived player, otherwise a
// single sum, or none.
std::vector<int32_t> GetActivityValue(const Performance& player, const data::ActivityDetail& detail,
                                      ActivityConditions conditions);

}  // namespace battle::server
