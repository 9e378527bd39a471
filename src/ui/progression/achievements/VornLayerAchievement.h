#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/progression/achievements/AchievementTypeUI.h"

namespace engine {
class Toggle;
}

namespace ui::achievements {

// All achievements by their themes: the general ones on one page, the collections on the other.
class VornLayerAchievement : public framework::ZarnBaseDialog {
 public:
  engine::Callback<int32_t> OnCollectingReward;  // with the achievement's id

  void Initialize(const std::vector<economy::UserAchievementRef>& userAchievements,
                  const economy::AchievementRows& achievementDict);
  // Turns to the first page.
  void Reset();
  // Updates of quests change nothing here.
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
