/*
 * Declares the page that presents a player's match result, and the pair that gives a grade its
 * picture. Show fills the scores, the rewards and the materials in one call, so
 * ChangeToRewardsPage only has to swap the two boards.
 */
#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace engine {
class Image;
class Label;
class Object;
class ScrollRect;
class Sprite;
}  // namespace engine

namespace net {
struct BridgeItem;
struct ResultPlayer;
struct SlotData;
}  // namespace net

namespace ui {

class UIRunningDelay;

// Entries are found by Grade, so their order in m_Grades is free; of two with the same grade, the
// first is used.
struct ResultGrade {
  int32_t Grade = 0;
  engine::Shared<engine::Sprite> Sprite;
  FIELDS(Grade, Sprite)
};

// The local player's page of the result screen: experience, scores and grade, followed by the
// rewards and the collected materials.
class IndividualResultPage : public engine::Component {
 public:
  // Shows the page and starts its counters. The materials may be none.
  void Show(const net::ResultPlayer& player, net::ZarnMatchType matchType,
            const engine::List<engine::Shared<net::SlotData>>& materials);
  // Adds no cells, so Show must have run before.
  void ChangeToRewardsPage();
  void HideMessageBox();
  void OnLateUpdate() override;

  // m_RecentMessageBox is not listed, as it only holds state of the running page.
  FIELDS(m_Grades, m_PlayerName, m_LevelFrom, m_LevelTo, m_ExpBar, m_ScoreBR, m_ScoreSurvival,
         m_ScoreCombat, m_ScoreExploration, m_ScoreTotal, m_Grade, m_Profile, m_CellTemplate,
         m_RewardParent, m_MaterialParent, m_ResultBoard, m_RewardsPage, m_MaterialPanel,
         m_BRContent, m_NoRewards, m_MessageBox, m_MessageBoxRewardName, m_MessageBoxRewardType,
         m_MaterialScrollView)
  OPERATIONS(&IndividualResultPage::ChangeToRewardsPage, &IndividualResultPage::HideMessageBox)

 private:
  void ShowScores(const net::ResultPlayer& player, bool isRanked);
  // Show also calls this with isLevelUp false, to set the labels without the sound.
  void OnLevelUp(bool isLevelUp, int level);
  void AddReward(int32_t rewardId);
  void AddMaterial(const net::SlotData& slot, int32_t quantity);
  void ShowMessageBox(const net::BridgeItem& item, engine::Ref<UIRunningDelay> cell);

  std::vector<ResultGrade> m_Grades;
  engine::Ref<engine::Label> m_PlayerName;
  engine::Ref<engine::Label> m_LevelFrom;
  engine::Ref<engine::Label> m_LevelTo;
  engine::Ref<UIRunningDelay> m_ExpBar;
  // Started only for a ranked match; otherwise m_BRContent is hidden.
  engine::Ref<UIRunningDelay> m_ScoreBR;
  engine::Ref<UIRunningDelay> m_ScoreSurvival;
  engine::Ref<UIRunningDelay> m_ScoreCombat;
  engine::Ref<UIRunningDelay> m_ScoreExploration;
  engine::Ref<UIRunningDelay> m_ScoreTotal;
  engine::Ref<UIRunningDelay> m_Grade;
  engine::Ref<engine::Image> m_Profile;
  // Copied for rewards and materials alike.
  engine::Ref<engine::Object> m_CellTemplate;
  // If it has no children once Show has added the rewards, m_NoRewards is shown.
  engine::Ref<engine::Object> m_RewardParent;
  engine::Ref<engine::Object> m_MaterialParent;
  engine::Ref<engine::Object> m_ResultBoard;
  engine::Ref<engine::Object> m_RewardsPage;
  // Must start inactive: AddMaterial attaches the scroll handler when it activates the panel.
  engine::Ref<engine::Object> m_MaterialPanel;
  engine::Ref<engine::Object> m_BRContent;
  engine::Ref<engine::Object> m_NoRewards;
  engine::Ref<engine::Object> m_MessageBox;
  engine::Ref<engine::Label> m_MessageBoxRewardName;
  engine::Ref<engine::Label> m_MessageBoxRewardType;
  engine::Ref<engine::ScrollRect> m_MaterialScrollView;

  engine::Ref<UIRunningDelay> m_RecentMessageBox;  // cell whose box is open
};

}  // namespace ui
