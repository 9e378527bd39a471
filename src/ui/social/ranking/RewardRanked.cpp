/*
 * Shows one reward in one of three states: locked, ready to claim or taken. SetFromRewardDetail
 * sets the state from the data and connects the button, and a tap reports the tier to the owner.
 */
#include "ui/social/ranking/RewardRanked.h"

#include "data/tables/ItemTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "net/protocol/social/LeaderboardRecords.h"
#include "ui/widgets/buttons/InteractivePureButton.h"

namespace ui {

REGISTER_CLASS(RewardRanked, "Zarn.Vorn.Ui.RewardRanked");

void RewardRanked::SetFromRewardDetail(const data::Reward& reward,
                                       const net::RankReward& rankedReward, int32_t index) {
  RankedIndex = index;
  ShowState(rankedReward.IsUnlocked, rankedReward.IsClaimed);
  // The tier is read at the time of the tap, so a cell that was filled again reports its current
  // tier.
  m_ClaimButton->SetOnPointerUp([this] { OnClaim(RankedIndex); });
  m_Icon.Load(m_ItemIconImage, reward.AssetPath);
}

void RewardRanked::ShowState(bool isUnlocked, bool isClaimed) {
  // A claim counts only for an unlocked reward. If a reward is marked as claimed but locked, it
  // has full colour, no check mark and a disabled button.
  const bool isTaken = isUnlocked && isClaimed;
  const float shade = isTaken ? 0.5F : 1;
  m_ItemIconImage->Color = {shade, shade, shade, 1};
  m_CheckMark->SetActive(isTaken);
  m_RankEffect->SetActive(isUnlocked && !isClaimed);
  m_ClaimButton->SetInteractable(isUnlocked && !isClaimed);
}

}  // namespace ui
