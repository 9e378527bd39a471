/*
 * Hands the selected ticket or loot box to the callback for its kind, and takes one unit away once
 * it has been opened.
 */
#include "ui/inventory/VornLootBox.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/inventory/SlotData.h"

namespace ui {

REGISTER_CLASS(VornLootBox, "Zarn.Vorn.Inventory.VornLootBox");

HallItemPage::Pocket VornLootBox::GetPocket() const {
  return {economy::VornInventoryManager::I().BackpackLootBoxList,
          battle::InventoryHelper::Unlocked().BackpackUnlockLootBoxCapacity,
          battle::InventoryHelper::Current().BackpackMaxLootBoxCapacity,
          net::ItemGroupType::LootBox};
}

void VornLootBox::OnUseItemPointerUp() {
  const Slot item = ItemAt(m_SelectedButtonIndex);
  if (!item) return;
  if (item->ItemType == net::ItemGroupType::GachaponTicket) m_OnOpenPack(item);
  if (item->ItemType == net::ItemGroupType::LootBox) m_OnOpenLootbox(item);
}

void VornLootBox::UpdateLootBoxInventory(const net::SlotData& opened) {
  // Read before UseUp, because `opened` may be the stack that is lowered there: 2 units would then
  // read as 1 and pass for the last.
  const bool isLast = opened.Quantity <= 1;
  UseUp(opened);
  if (isLast && IsActiveAndEnabled()) OnItemButtonPointerUp(GetFirstIndexFound());
}

}  // namespace ui
