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

// The achievements with the same topic. That is a theme, a chapter, or a monster, material or card
// whose steps are shown as stars.
struct Topic {
  std::string Name;
  std::vector<Step> Steps;

  // In the order of the steps. Steps without a topic are left out.
  static std::vector<Topic> GroupOf(const std::vector<Step>& steps);

  // Sorted so that steps with a collected reward come last.
  std::vector<Step> ClaimableFirst() const;
  std::vector<int32_t> GetAlreadyForClaims() const;
  bool HasNews() const { return !GetAlreadyForClaims().empty(); }
  bool IsAllClaimed() const;
  // The share of the steps that are completed.
  float Completion() const;
  // The first step that is not completed. If all are, the first whose reward was not collected, or
  // the last one.
  const Step& CurrentStar() const;
  // All steps count the same thing, so the last record has the present value.
  int32_t CurrentValue() const { return Steps.back().UserAchievement->Progress; }
  int32_t TargetValue() const { return CurrentStar().Row->ConditionAmount; }
  // The row that the steps refer to. 0 if no condition has this object ("Monster", "Item" or
  // "Equipment").
  int32_t SubjectId(std::string_view object) const;
};

}  // namespace ui::book
