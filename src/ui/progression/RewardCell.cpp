/*
 * Fills the widgets that reward cells have in common, from a RewardFace that the derived cell
 * supplies.
 */
#include "ui/progression/RewardCell.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(RewardCell, "Zarn.Vorn.Ui.RewardCell");

void RewardCell::ShowReward(const RewardFace& reward, int32_t amount) {
  m_Icon.Load(m_RewardIcon, reward.AssetPath);
  ShowSprite(m_RewardBg, battle::ItemPictures::GetItemRaritySprite(reward.Rarity));
  m_RewardAmountTxt->Text = amount > 1 ? AmountText(amount) : "";
}

// Writes the opacity in both cases, so a cell reused for an unclaimed reward becomes fully opaque
// again.
void RewardCell::SetFaded(bool isFaded) const {
  m_ButtonCanvasGroup->Alpha = isFaded ? DisableAlpha : 1;
}

}  // namespace ui
