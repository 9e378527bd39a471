#pragma once

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/RewardFace.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class CanvasGroup;
class Label;
}  // namespace engine

namespace ui {

// The base of cells that show a reward: its picture with the frame of its rarity, and the amount if
// there are several. Claimed rewards fade.
class RewardCell : public engine::Component {
 public:
  FIELDS(m_RewardIcon, m_RewardBg, m_RewardAmountTxt, m_ButtonCanvasGroup, DisableAlpha)

 protected:
  void ShowReward(const RewardFace& reward, int32_t amount);
  void SetFaded(bool isFaded) const;

 private:
  engine::Ref<engine::Image> m_RewardIcon;
  engine::Ref<engine::Image> m_RewardBg;
  engine::Ref<engine::Label> m_RewardAmountTxt;
  engine::Ref<engine::CanvasGroup> m_ButtonCanvasGroup;
  float DisableAlpha = 0.5F;  // opacity after claiming
  LatestIcon m_Icon;
};

}  // namespace ui
