#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "economy/achievements/VornAchievementManager.h"

namespace ui::book {

struct Step {
  economy::UserAchievementRef UserAchievement;
  economy::AchievementRow Row;

  bool IsIn(net::UserAchievementStatus status) const { return UserAchievement->Status == status; }
};

// The achievements that share a topic: a theme, a chapter, or a monster, material or card whose
// steps are shown as stars.
struct Topic {
  std::string Name;
  std::vector<Step> Steps;

  // In their order. Those without a topic are left out.
  static std::vector<Topic> GroupOf(const std::vector<Step>& steps);

  // What has been paid comes last.
  std::vector<Step> ClaimableFirst() const;
  std::vector<int32_t> GetAlreadyForClaims() const;
  bool HasNews() const { return !GetAlreadyForClaims().empty(); }
  bool IsAllClaimed() const;
  // The share of the steps that have been reached, paid or not.
  float Completion() const;
  // The first that is not reached, or else not paid, or else the last.
  const Step& CurrentStar() const;
  // Every step counts the same thing, so the latest record speaks for all.
  int32_t CurrentValue() const { return Steps.back().UserAchievement->Progress; }
  int32_t TargetValue() const { return CurrentStar().Row->ConditionAmount; }
  // The row that the steps are about; 0 where no condition names a "Monster", "Item" or
  // "Equipment".
  int32_t SubjectId(std::string_view object) const;
};

}  // namespace ui::book
