#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/progression/quests/QuestScrollViewPanel.h"

namespace engine {
class Toggle;
}

namespace ui::quests {

class QuestPopup;

// The player's quests. One page has the daily, weekly and story quests, the other has those for
// VIPs and bonuses.
class VornLayerQuest : public framework::ZarnBaseDialog {
 public:
  using Record = economy::UserAchievementRef;

  engine::Callback<int32_t> OnCollectingReward;  // both get the achievement's id
  engine::Callback<int32_t> OnChangingQuest;
  engine::Callback<> OnAcceptVipPopup;
  engine::Callback<> OnQuestNotMatch;
  engine::Callback<> OnGuide;
  int32_t ChangeQuestAmount = 0;  // number of quests changed today

  void Initialize();
  // This also removes quests that were completed while the screen was open.
  void LoadUserData(const std::vector<Record>& userQuests,
                    const economy::AchievementRows& questDict,
                    const engine::DateTime& dailyResetTime, bool isRefresh);
  // Shows the first page.
  void Reset();
  void UpdateQuest(const Record& old, const Record& replacement,
                   const economy::AchievementRow& row);

  void ShowGuide() { OnGuide(); }

  FIELDS(BASE(ZarnBaseDialog), m_DefaultTab, m_NormalQuestScrollViewPanel,
         m_SpecialQuestScrollViewPanel, m_ChangeQuestPopup, m_VIPPopup)
  OPERATIONS(&VornLayerQuest::DialogHide, &VornLayerQuest::ShowGuide)

 private:
  // None for quests that this screen does not show.
  QuestScrollViewPanel* PanelOf(const data::Achievement& row) const;
  void CheckAndCollectReward(const Record& record);
  void CheckForChangeQuest(const Record& record);
  void AcceptVipPopup(int32_t);

  engine::Ref<engine::Toggle> m_DefaultTab;
  engine::Ref<QuestScrollViewPanel> m_NormalQuestScrollViewPanel;
  engine::Ref<QuestScrollViewPanel> m_SpecialQuestScrollViewPanel;
  engine::Ref<QuestPopup> m_ChangeQuestPopup;
  engine::Ref<QuestPopup> m_VIPPopup;
};

}  // namespace ui::quests
