/*
 * Draws one reward of the pass with its markers, or an empty place that cannot be pressed.
 */
#include "ui/progression/pass/SchoolPassItem.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"

namespace ui {

REGISTER_CLASS(SchoolPassItem, "Zarn.Vorn.Ui.SchoolPassItem");
REGISTER_CLASS(SchoolPassRewardTemplate, "Zarn.Vorn.Ui.SchoolPassRewardTemplate");

void SchoolPassItem::SetItem(const Content& content) {
  const bool isEmpty = content.Reward.AssetPath.empty();
  // Replaced even for an empty place, so that the action of an earlier reward does not remain in
  // the cell.
  m_OnPress = content.OnPress;
  m_Item->SetActive(!isEmpty);
  m_ShowItemInfoButton->IsInteractable = !isEmpty;
  if (isEmpty) return;
  ShowReward(content.Reward, content.Quantity);
  SetFaded(content.IsClaimed);
  m_Claimed->SetActive(content.IsClaimed);
  // A claimed reward stays unlocked, hence the second condition.
  m_Checkmark->SetActive(content.IsUnlocked && !content.IsClaimed);
  m_VipDisable->SetActive(content.NeedsVip);
}

}  // namespace ui
