#pragma once

#include <vector>

#include "economy/pass/SchoolPassManager.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/progression/pass/SchoolPassItem.h"

namespace data {
struct GameSeason;
struct SchoolPassBoost;
struct SchoolPassDetail;
struct SchoolPassPackage;
}  // namespace data
namespace engine {
class Button;
class ScrollRect;
}  // namespace engine

namespace ui {

class CellList;

// The season pass. It has a free and a premium reward for each level, next to the player's
// character.
class VornLayerSchoolPass : public framework::ZarnBaseDialog {
 public:
  engine::Callback<int32_t, bool> OnClaimReward;  // level, and whether it is the premium reward
  engine::Callback<int32_t> OnPurchaseUpgrade;    // id of a SchoolPassPackage
  engine::Callback<int32_t> OnPurchaseBoost;      // id of a SchoolPassBoost
  // False while the picture of a reward is shown instead of the character.
  engine::Callback<bool> OnShowCharacter;

  // Reads the tables of the current season. False if none is active.
  bool Init();
  void SetSchoolPass(const economy::SchoolPass& pass);

  void ShowUpgradeWindow() { ShowWindow(m_UpgradeWindow); }
  void ShowBoostWindow() { ShowWindow(m_BoostWindow); }
  void ShowLearnMoreWindow() { ShowWindow(m_LearnMoreWindow); }
  void HideWindows() { ShowWindow(nullptr); }
  void OnBackgroundClick();
  void CloseMainWindow() { DialogHide(); }

  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_LevelLabel, m_LevelText, m_XpText, m_LevelBarMask, m_SeasonText,
         m_DateText, SeasonColor, OffSeasonColor, m_Rewards, m_RewardScroll, LastReward,
         m_UpgradeButton, m_BoostButton, m_UpgradeWindow, m_BoostWindow, m_LearnMoreWindow,
         m_LearnMoreText, m_UpgradeSelections, m_BoostSelections, m_EndWarnings,
         m_ItemNameOnlyPanel, m_ItemNameText, m_ShownItemImage)
  using Self = VornLayerSchoolPass;
  OPERATIONS(&Self::ShowUpgradeWindow, &Self::ShowBoostWindow, &Self::ShowLearnMoreWindow,
             &Self::HideWindows, &Self::OnBackgroundClick, &Self::CloseMainWindow)

 private:
  using Detail = engine::Shared<data::SchoolPassDetail>;

  void ShowWindow(const engine::Ref<engine::Object>& window);
  void ShowLevel(const economy::SchoolPass& pass);
  void CheckIsOffSeason(const economy::SchoolPass& pass);
  void WarnOfEnd();
  void CheckWhatIsLeftToBuy(const economy::SchoolPass& pass);
  void SetRow(SchoolPassRewardTemplate& row, const Detail& detail, const economy::SchoolPass& pass);
  void ScrollToNextReward(const economy::SchoolPass& pass);
  SchoolPassItem::Content ContentOf(const Detail& detail, bool isVip,
                                    const economy::SchoolPass& pass);
  void ShowItemInfo(const RewardFace& reward, const std::string& name);

  engine::Ref<engine::Label> m_LevelLabel;
  engine::Ref<engine::Label> m_LevelText;
  engine::Ref<engine::Label> m_XpText;
  engine::Ref<engine::Image> m_LevelBarMask;
  engine::Ref<engine::Label> m_SeasonText;
  engine::Ref<engine::Label> m_DateText;
  engine::Color SeasonColor;
  engine::Color OffSeasonColor;
  engine::Ref<CellList> m_Rewards;
  engine::Ref<engine::ScrollRect> m_RewardScroll;
  engine::Ref<SchoolPassRewardTemplate> LastReward;  // always visible
  engine::Ref<engine::Button> m_UpgradeButton;
  engine::Ref<engine::Button> m_BoostButton;
  engine::Ref<engine::Object> m_UpgradeWindow;
  engine::Ref<engine::Object> m_BoostWindow;
  engine::Ref<engine::Object> m_LearnMoreWindow;
  engine::Ref<engine::Label> m_LearnMoreText;
  engine::Ref<CellList> m_UpgradeSelections;
  engine::Ref<CellList> m_BoostSelections;
  std::vector<engine::Ref<engine::Label>> m_EndWarnings;  // next to what is sold for the season
  engine::Ref<engine::Object> m_ItemNameOnlyPanel;
  engine::Ref<engine::Label> m_ItemNameText;
  engine::Ref<engine::Image> m_ShownItemImage;

  engine::Shared<data::GameSeason> m_SchoolPassMain;
  std::vector<Detail> m_Details;  // by level
  LatestIcon m_ShownItem;
};

}  // namespace ui
