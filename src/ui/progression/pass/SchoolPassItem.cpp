#include "ui/progression/pass/SchoolPassItem.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(SchoolPassItem, "Zarn.Vorn.Ui.SchoolPassItem");
REGISTER_CLASS(SchoolPassRewardTemplate, "Zarn.Vorn.Ui.SchoolPassRewardTemplate");

void SchoolPassItem::SetItem(const Content& content) {
  constexpr float ClaimedAlpha = 76.0F / 255;
  const bool isEmpty = content.Reward.AssetPath.empty();
  m_OnPress = content.OnPress;
  m_Item->SetActive(!isEmpty);
  m_ShowItemInfoButton->IsInteractable = !isEmpty;
  if (isEmpty) return m_Loader.Cancel();
  m_Loader.Load(m_Icon, content.Reward.AssetPath);
  ShowSprite(m_Border, battle::ItemPictures::GetItemRaritySprite(content.Reward.Rarity));
  m_QuantityText->Text = content.Quantity > 1 ? engine::Format("{0:n0}", content.Quantity) : "";
  m_Group->Alpha = content.IsClaimed ? ClaimedAlpha : 1;
  m_Claimed->SetActive(content.IsClaimed);
  m_Checkmark->SetActive(content.IsUnlocked && !content.IsClaimed);
  m_VipDisable->SetActive(content.NeedsVip);
}

}  // namespace ui
