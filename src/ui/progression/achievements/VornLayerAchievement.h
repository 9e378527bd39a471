#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/progression/achievements/AchievementTypeUI.h"

namespace engine {
class Toggle;
}

namespace ui::achievements {

// All achievements by topic: the general ones on one page, and the collections on the other.
class VornLayerAchievement : public framework::ZarnBaseDialog {
 public:
  engine::Callback<int32_t> OnCollectingReward;  // gets the achievement's id

  void Initialize(const std::vector<economy::UserAchievementRef>& userAchievements,
                  const economy::AchievementRows& achievementDict);
  // Shows the first page.
  void Reset();
  // Updates of quests are ignored.
  void UpdateAchievement(const economy::UserAchievementRef& old,
                         const economy::UserAchievementRef& next,
                         const economy::AchievementRow& row);

  void OnCreate() override;

  FIELDS(BASE(ZarnBaseDialog), m_DefaultTab, m_General, m_Collection)
  OPERATIONS(&VornLayerAchievement::DialogHide)

 private:
  engine::Ref<engine::Toggle> m_DefaultTab;
  engine::Ref<AchievementTypeUI> m_General;
  engine::Ref<AchievementTypeUI> m_Collection;
};

}  // namespace ui::achievements
