/*
 * Groups achievement steps by topic and answers questions about a group from the status of its
 * steps. Nothing is cached, so each answer follows the present records.
 */
#include "ui/progression/book/Topic.h"

#include <algorithm>

#include "engine/text/Strings.h"

namespace ui::book {

using Status = net::UserAchievementStatus;

std::vector<Topic> Topic::GroupOf(const std::vector<Step>& steps) {
  std::vector<Topic> topics;
  for (const Step& step : steps) {
    if (step.Row->Topic.empty()) continue;
    auto topic = std::ranges::find(topics, step.Row->Topic, &Topic::Name);
    // insert returns an iterator to the new element, which stays usable if the vector has moved.
    // Steps of topics A, B, A give A with two steps, then B with one.
    if (topic == topics.end()) topic = topics.insert(topic, {.Name = step.Row->Topic});
    topic->Steps.push_back(step);
  }
  return topics;
}

std::vector<Step> Topic::ClaimableFirst() const {
  std::vector<Step> steps = Steps;
  std::ranges::stable_sort(steps, {}, [](const Step& step) {
    // Indexed by the numeric value of the status, so the table has to change together with the
    // enum. The lowest place sorts first.
    constexpr int Places[] = {1, 0, 2};
    return Places[std::size_t(step.UserAchievement->Status)];
  });
  return steps;
}

std::vector<int32_t> Topic::GetAlreadyForClaims() const {
  std::vector<int32_t> ids;
  for (const Step& step : Steps) {
    if (step.IsIn(Status::Finished)) ids.push_back(step.UserAchievement->AchievementId);
  }
  return ids;
}

bool Topic::IsAllClaimed() const {
  return std::ranges::all_of(Steps, [](const Step& step) { return step.IsIn(Status::Claimed); });
}

float Topic::Completion() const {
  const auto open =
      std::ranges::count_if(Steps, [](const Step& step) { return step.IsIn(Status::Inprogress); });
  // One open step of four gives 0.75. The division needs at least one step.
  return 1 - float(open) / float(Steps.size());
}

const Step& Topic::CurrentStar() const {
  // The status is the outer loop, so an open step wins over a finished one that stands before it.
  for (const Status status : {Status::Inprogress, Status::Finished}) {
    for (const Step& step : Steps) {
      if (step.IsIn(status)) return step;
    }
  }
  return Steps.back();
}

int32_t Topic::SubjectId(std::string_view object) const {
  for (const Step& step : Steps) {
    for (const auto& condition : step.Row->AchievementConditions) {
      if (condition->ConditionObject != object || condition->ObjectKey != "id") continue;
      if (const auto id = engine::TryParseInt(condition->ObjectValue)) return int32_t(*id);
    }
  }
  return 0;
}

}  // namespace ui::book
