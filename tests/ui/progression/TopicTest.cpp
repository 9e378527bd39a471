/*
 * Checks how a topic sums up its steps: which amount to aim for, which steps can be claimed and
 * how much is complete. MakeTopic builds the steps from a list of statuses, and one table of cases
 * runs through them.
 */
#include "ui/progression/book/Topic.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace ui::book {
namespace {

using enum net::UserAchievementStatus;
using Statuses = std::vector<net::UserAchievementStatus>;

// Returns a topic with steps at 10, 50 and 100. Their ids are 1 to 3.
Topic MakeTopic(const Statuses& statuses, int32_t progress) {
  // There are three amounts, so a case may have at most three statuses.
  constexpr int32_t Amounts[] = {10, 50, 100};
  std::vector<Step> steps;
  for (const auto status : statuses) {
    const Step step{engine::New<net::UserAchievement>(), engine::New<data::Achievement>()};
    step.Row->Topic = "Chalk Blob";
    // The steps share one topic name, so grouping them yields a single topic, which is the one
    // returned.
    step.Row->ConditionAmount = Amounts[steps.size()];
    step.Row->Id = step.UserAchievement->AchievementId = int32_t(steps.size()) + 1;
    step.UserAchievement->Status = status;
    step.UserAchievement->Progress = progress;
    steps.push_back(step);
  }
  return Topic::GroupOf(steps).at(0);
}

// The target is the first step in progress, else the first finished but unclaimed one, else the
// last. With Claimed, Finished, Finished it is therefore 50. Completion counts finished and
// claimed steps alike, so one of three gives 1/3.
TEST(TopicTest, TheNextStarIsTheFirstThatIsOpenOrElseUnpaidOrElseTheLast) {
  const struct {
    Statuses Steps;
    int32_t Progress, Target;
    std::vector<int32_t> Claimable;
    float Completion;
  } cases[] = {{{Inprogress, Inprogress, Inprogress}, 3, 10, {}, 0},
               {{Finished, Inprogress, Inprogress}, 30, 50, {1}, 1 / 3.0F},
               {{Claimed, Inprogress, Inprogress}, 30, 50, {}, 1 / 3.0F},
               {{Finished, Finished, Finished}, 100, 10, {1, 2, 3}, 1},
               {{Claimed, Finished, Finished}, 100, 50, {2, 3}, 1},
               {{Claimed, Claimed, Claimed}, 100, 100, {}, 1}};
  for (const auto& [steps, progress, target, claimable, completion] : cases) {
    const Topic topic = MakeTopic(steps, progress);
    SCOPED_TRACE(testing::PrintToString(steps));
    EXPECT_EQ(topic.CurrentValue(), progress);
    EXPECT_EQ(topic.TargetValue(), target);
    EXPECT_EQ(topic.GetAlreadyForClaims(), claimable);
    EXPECT_FLOAT_EQ(topic.Completion(), completion);
  }
}

}  // namespace
}  // namespace ui::book
