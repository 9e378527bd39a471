#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "ui/progression/RewardCell.h"

namespace engine {
class Button;
class Object;
}  // namespace engine

namespace ui {

// One day of a login calendar, or one of its bonuses.
class DailyRewardButton : public RewardCell {
 public:
  struct Content {
    RewardFace Reward;
    int32_t RewardAmount = 0;
    int32_t DayCount = 0;
    std::string Description;
    bool IsClaimed = false;
    bool IsClaimable = false;
    bool IsRetro = false;  // a missed day that can be bought
    bool IsToday = false;
    engine::Callback<> OnPress;
  };

  void SetButton(const Content& content);
  void SetClaim(bool isClaimed, bool isClaimable);
  // Marks it as claimed, with an animation.
  void Claim();
  bool IsClaimed() const { return m_Content.IsClaimed; }
  // Ignored if there is nothing to claim.
  void OnClick();

  FIELDS(BASE(RewardCell), m_Button, m_CheckMark, m_RetroIcon, m_DayBg, m_DayCountTxt,
         m_DescriptionTxt, m_Highlight, m_ClickEffect)
  OPERATIONS(&DailyRewardButton::OnClick)

 private:
  engine::Ref<engine::Button> m_Button;
  engine::Ref<engine::Object> m_CheckMark;
  engine::Ref<engine::Object> m_RetroIcon;
  engine::Ref<engine::Object> m_DayBg;
  engine::Ref<engine::Label> m_DayCountTxt;
  engine::Ref<engine::Label> m_DescriptionTxt;  // optional
  engine::Ref<engine::Object> m_Highlight;      // visible while today's reward can be claimed
  engine::Ref<engine::Object> m_ClickEffect;    // restarted for each claim

  Content m_Content;
};

}  // namespace ui
