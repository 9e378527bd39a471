#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace data {
struct Reward;
}
namespace net {
struct RankReward;
struct RankedRewardClaimResponse;
}  // namespace net

namespace ui {

class InteractivePureButton;

// A reward of the ranked season. It glows while it can be claimed with a tap.
class RewardRanked : public engine::Component {
 public:
  int32_t RankedIndex = 0;            // tier of the reward
  engine::Callback<int32_t> OnClaim;  // gets the tier

  void SetFromRewardDetail(const data::Reward& reward, const net::RankReward& rankedReward,
                           int32_t index);
  // Call it when the lobby has accepted the claim.
  void OnClaimCallBack(const net::RankedRewardClaimResponse&) { ShowState(true, true); }

  FIELDS(m_ClaimButton, m_ItemIconImage, m_CheckMark, m_RankEffect)

 private:
  void ShowState(bool isUnlocked, bool isClaimed);

  engine::Ref<InteractivePureButton> m_ClaimButton;
  engine::Ref<engine::Image> m_ItemIconImage;
  engine::Ref<engine::Object> m_CheckMark;
  engine::Ref<engine::Object> m_RankEffect;
  LatestIcon m_Icon;
};

}  // namespace ui
