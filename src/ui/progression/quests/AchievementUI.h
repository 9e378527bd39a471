#pragma once

#include <string>

#include "economy/achievements/VornAchievementManager.h"
#include "engine/core/Component.h"
#include "ui/progression/TopicPicture.h"

namespace engine {
class CanvasGroup;
class Label;
}  // namespace engine

namespace ui {

class CellList;

namespace quests {

// A quest with its progress, its rewards, and a button for the present action.
class AchievementUI : public engine::Component {
 public:
  using Record = economy::UserAchievementRef;

  engine::Callback<const Record&> OnCollecting;
  engine::Callback<const Record&> OnChanging;
  engine::Callback<> OnPremium;

  void Initialize(const Record& record, const economy::AchievementRow& row,
                  const engine::DateTime& resetTime);
  int32_t AchievementId() const { return m_UserAchievement->AchievementId; }
  void Collect() { OnCollecting(m_UserAchievement); }
  void Change() { OnChanging(m_UserAchievement); }
  void AskForPremium() { OnPremium(); }

  // The three largest units from days to seconds. Units that are 0 at the start are left out.
  static std::string CountdownText(int64_t seconds);

  void OnUpdate() override { ShowCountdown(); }

  FIELDS(m_Icon, m_Title, m_Description, m_ProgressBar, m_Progress, m_ResetIn, m_Status,
         m_ClaimButton, m_ChangeButton, m_PremiumButton, m_Clear, m_CanvasGroup, m_RewardPool)
  OPERATIONS(&AchievementUI::Collect, &AchievementUI::Change, &AchievementUI::AskForPremium)

 private:
  void SetProgress(const data::Achievement& row);
  void SetStatus(data::AchievementSubType subType);
  void ShowCountdown();

  engine::Ref<engine::Image> m_Icon;
  engine::Ref<engine::Label> m_Title;
  engine::Ref<engine::Label> m_Description;
  engine::Ref<engine::Image> m_ProgressBar;
  engine::Ref<engine::Label> m_Progress;
  engine::Ref<engine::Object> m_ResetIn;  // text before the countdown
  engine::Ref<engine::Label> m_Status;    // countdown
  engine::Ref<engine::Object> m_ClaimButton;
  engine::Ref<engine::Object> m_ChangeButton;
  engine::Ref<engine::Object> m_PremiumButton;
  engine::Ref<engine::Object> m_Clear;
  engine::Ref<engine::CanvasGroup> m_CanvasGroup;
  engine::Ref<CellList> m_RewardPool;

  TopicPicture m_Picture;
  Record m_UserAchievement;
  int64_t m_ResetTime = 0;     // in Unix seconds
  int64_t m_ShownSeconds = 0;  // of the countdown
};

}  // namespace quests
}  // namespace ui
