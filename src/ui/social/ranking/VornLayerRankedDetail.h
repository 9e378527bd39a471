#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/social/LeaderboardRecords.h"

namespace data {
struct RankTier;
}
namespace engine {
class Label;
}  // namespace engine

namespace ui {

class RankTierUI;
class RewardRanked;

// The tiers of the ranked season. It shows three classes of tiers at a time, and the rewards of the
// middle one.
class VornLayerRankedDetail : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnGuideButton;
  engine::Callback<int32_t> OnClaim;  // gets the tier of the reward

  // Call it once. Reads the tiers.
  void Init();
  // Starts with the player's own class. The screen is empty until it has rank data.
  void DialogShow() override;
  // If the screen is open, it stays at the present class.
  void SetGameModeRankData(const engine::Shared<net::GameModeRankDataResponse>& response);
  bool HasRankData() const { return bool(GameModeRankData); }
  // Marks the reward as claimed.
  void OnClaimCallBack(const net::RankedRewardClaimResponse& response);

  void SetLeft() { SetDetail(m_Index - 1); }
  void SetRight() { SetDetail(m_Index + 1); }
  void OpenGuide() { OnGuideButton(); }
  void OnCloseWindowPointerUp();

  FIELDS(BASE(ZarnBaseDialog), m_HeaderText, m_Season, m_LeftBtn, m_RightBtn, m_RankedDetailList,
         m_RewardItemList)
  using Self = VornLayerRankedDetail;
  OPERATIONS(&Self::SetLeft, &Self::SetRight, &Self::OpenGuide, &Self::OnCloseWindowPointerUp)

 private:
  using Tiers = std::vector<engine::Shared<data::RankTier>>;

  void SetRankedDetail();
  // The index is that of the list of classes, which starts with unranked players.
  void SetDetail(int32_t index);
  void SetRewardItem();
  void FillCell(RewardRanked& cell, int32_t tier) const;
  // None if the lobby has not sent this tier.
  engine::Shared<net::RankReward> StateOf(int32_t tier) const;

  engine::Ref<engine::Label> m_HeaderText;
  engine::Ref<engine::Object> m_Season;  // parent of everything that needs rank data
  engine::Ref<engine::Object> m_LeftBtn;
  engine::Ref<engine::Object> m_RightBtn;
  std::vector<engine::Ref<RankTierUI>> m_RankedDetailList;  // previous, present and next class
  std::vector<engine::Ref<RewardRanked>> m_RewardItemList;

  engine::Shared<net::GameModeRankDataResponse> GameModeRankData;
  Tiers m_RankedTierFullList;  // all tiers in rising order
  Tiers m_RankedTierList;      // only the first tier of each class
  int32_t m_CurrentRank = 0;   // tier of the present class
  int32_t m_Index = 0;
};

}  // namespace ui
