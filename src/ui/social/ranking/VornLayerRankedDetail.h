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

// The ranked season's groups of tiers, three at a time, with the rewards of the middle one.
class VornLayerRankedDetail : public framework::ZarnBaseDialog {
 public:
  engine::Callback<> OnGuideButton;
  engine::Callback<int32_t> OnClaim;  // It gets the reward's tier.

  // Once: reads the tiers.
  void Init();
  // Begins at the player's own group. It stays empty until it has rank data.
  void DialogShow() override;
  // An open screen keeps the group that it shows.
  void SetGameModeRankData(const engine::Shared<net::GameModeRankDataResponse>& response);
  bool HasRankData() const { return bool(GameModeRankData); }
  // Ticks the reward off.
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
  // The index counts in the list of groups, whose first is the tier of unplaced players.
  void SetDetail(int32_t index);
  void SetRewardItem();
  void FillCell(RewardRanked& cell, int32_t tier) const;
  // None for a tier that the lobby has not listed.
  engine::Shared<net::RankReward> StateOf(int32_t tier) const;

  engine::Ref<engine::Label> m_HeaderText;
  engine::Ref<engine::Object> m_Season;  // The parent of all that needs rank data.
  engine::Ref<engine::Object> m_LeftBtn;
  engine::Ref<engine::Object> m_RightBtn;
  std::vector<engine::Ref<RankTierUI>> m_RankedDetailList;  // The previous, shown and next group.
  std::vector<engine::Ref<RewardRanked>> m_RewardItemList;

  engine::Shared<net::GameModeRankDataResponse> GameModeRankData;
  Tiers m_RankedTierFullList;  // All tiers, in rising order.
  Tiers m_RankedTierList;      // Only the groups, in the same order.
  int32_t m_CurrentRank = 0;   // The tier of the group shown.
  int32_t m_Index = 0;
};

}  // namespace ui
