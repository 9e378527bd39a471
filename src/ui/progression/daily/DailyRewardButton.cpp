#include "ui/progression/daily/DailyRewardButton.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(DailyRewardButton, "Zarn.Vorn.Ui.DailyRewardButton");

void DailyRewardButton::SetButton(const Content& content) {
  m_Content = content;
  m_Icon.Load(m_RewardIcon, content.Reward.AssetPath);
  ShowSprite(m_RewardBg, battle::ItemPictures::GetItemRaritySprite(content.Reward.Rarity));
  m_DayCountTxt->Text = std::to_string(content.DayCount);
  m_RewardAmountTxt->Text = content.RewardAmount > 1 ? std::to_string(content.RewardAmount) : "";
  SetText(m_DescriptionTxt, content.Description);
  m_ClickEffect->SetActive(false);
  SetClaim(content.IsClaimed, content.IsClaimable);
}

void DailyRewardButton::SetClaim(bool isClaimed, bool isClaimable) {
  m_Content.IsClaimed = isClaimed;
  m_Content.IsClaimable = isClaimable && !isClaimed;
  const bool isRetro = m_Content.IsClaimable && m_Content.IsRetro;
  m_CheckMark->SetActive(isClaimed);
  m_RetroIcon->SetActive(isRetro);
  m_DayBg->SetActive(!isRetro);
  m_Highlight->SetActive(m_Content.IsClaimable && m_Content.IsToday && !isRetro);
  m_ButtonCanvasGroup->Alpha = isClaimed ? DisableAlpha : 1;
  m_Button->IsInteractable = m_Content.IsClaimable;
}

void DailyRewardButton::Claim() {
  SetClaim(true, false);
  m_ClickEffect->SetActive(false);
  m_ClickEffect->SetActive(true);
}

void DailyRewardButton::OnClick() {
  if (m_Content.IsClaimable) m_Content.OnPress();
}

}  // namespace ui
