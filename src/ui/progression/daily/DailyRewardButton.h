#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/progression/RewardFace.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Button;
class CanvasGroup;
class Label;
class Object;
}  // namespace engine

namespace ui {

// One day of a login calendar, or one of its bonuses.
class DailyRewardButton : public engine::Component {
 public:
  struct Content {
    RewardFace Reward;
    int32_t RewardAmount = 0;
    int32_t DayCount = 0;
    std::string Description;
    bool IsClaimed = false;
    bool IsClaimable = false;
    bool IsRetro = false;  // a missed day, which can be bought back
    bool IsToday = false;
    engine::Callback<> OnPress;
  };

  void SetButton(const Content& content);
  void SetClaim(bool isClaimed, bool isClaimable);
  // Marks it as claimed, with a flourish.
  void Claim();
  bool IsClaimed() const { return m_Content.IsClaimed; }
  // Does nothing where there is nothing to claim.
  void OnClick();

  FIELDS(m_Button, m_RewardIcon, m_RewardBg, m_CheckMark, m_RetroIcon, m_DayBg, m_DayCountTxt,
         m_RewardAmountTxt, m_DescriptionTxt, m_ButtonCanvasGroup, DisableAlpha, m_Highlight,
         m_ClickEffect)
  OPERATIONS(&DailyRewardButton::OnClick)

 private:
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::Image> m_RewardIcon;
  engine::Ref<engine::Image> m_RewardBg;
  engine::Ref<engine::Object> m_CheckMark;
  engine::Ref<engine::Object> m_RetroIcon;
  engine::Ref<engine::Object> m_DayBg;
  engine::Ref<engine::Label> m_DayCountTxt;
  engine::Ref<engine::Label> m_RewardAmountTxt;
  engine::Ref<engine::Label> m_DescriptionTxt;  // optional
  engine::Ref<engine::CanvasGroup> m_ButtonCanvasGroup;
  float DisableAlpha = 0.5F;                  // what has been claimed fades to this
  engine::Ref<engine::Object> m_Highlight;    // while today's reward waits
  engine::Ref<engine::Object> m_ClickEffect;  // shown anew for each claim

  Content m_Content;
  LatestIcon m_Icon;
};

}  // namespace ui
