/*
 * Draws one reward cell and derives its look from its claim state. SetButton stores the content
 * first, because SetClaim reads IsRetro and IsToday from it, and OnClick checks the state that
 * SetClaim has stored.
 */
#include "ui/progression/daily/DailyRewardButton.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(DailyRewardButton, "Zarn.Vorn.Ui.DailyRewardButton");

void DailyRewardButton::SetButton(const Content& content) {
  m_Content = content;
  ShowReward(content.Reward, content.RewardAmount);
  m_DayCountTxt->Text = std::to_string(content.DayCount);
  SetText(m_DescriptionTxt, content.Description);
  m_ClickEffect->SetActive(false);
  SetClaim(content.IsClaimed, content.IsClaimable);
}

void DailyRewardButton::SetClaim(bool isClaimed, bool isClaimable) {
  m_Content.IsClaimed = isClaimed;
  // A claimed day is not claimable, even if the caller passes true for both.
  m_Content.IsClaimable = isClaimable && !isClaimed;
  const bool isRetro = m_Content.IsClaimable && m_Content.IsRetro;
  m_CheckMark->SetActive(isClaimed);
  m_RetroIcon->SetActive(isRetro);
  m_DayBg->SetActive(!isRetro);
  m_Highlight->SetActive(m_Content.IsClaimable && m_Content.IsToday && !isRetro);
  SetFaded(isClaimed);
  m_Button->IsInteractable = m_Content.IsClaimable;
}

void DailyRewardButton::Claim() {
  SetClaim(true, false);
  // Switching it off first makes the effect start again if it is still active from before.
  m_ClickEffect->SetActive(false);
  m_ClickEffect->SetActive(true);
}

void DailyRewardButton::OnClick() {
  if (m_Content.IsClaimable) m_Content.OnPress();
}

}  // namespace ui
