/*
 * Draws one list of the player's items as a page and keeps it in step with the inventory manager.
 * A derived page supplies the list and its capacities through GetPocket. Setup hands them to the
 * grid and subscribes to changes, which later refresh the capacities and, on an open page, the
 * cells. A tap becomes a selected slot, whose item is described and no longer counts as new. UseUp
 * works the other way and takes one unit out of the manager's data.
 */
#include "ui/inventory/HallItemPage.h"

#include <algorithm>
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/inventory/Filing.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/SlotData.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

REGISTER_CLASS(HallItemPage, "Zarn.Vorn.Inventory.HallItemPage");
REGISTER_CLASS(VornHallInventoryMaterial, "Zarn.Vorn.Inventory.VornHallInventoryMaterial");

void HallItemPage::Setup() {
  IsNewItem = [](int32_t uid) { return std::ranges::count(economy::NewItems(), uid) > 0; };
  auto& changes = economy::VornInventoryManager::I().OnUpdateInventory;
  // Setup runs again after each load, so the old subscription goes first. Otherwise one change
  // would call the handler several times.
  changes.RemoveAll(this);
  changes.Add(this, &HallItemPage::OnUpdateInventory);
  const Pocket pocket = GetPocket();
  SetupBackpack(pocket.Items, true, pocket.UnlockSlot, pocket.MaxSlot);
}

// A closed page is not redrawn, because that would mark its selected item as seen.
void HallItemPage::OnUpdateInventory(net::InventoryType type) {
  if (type != InventoryType()) return;
  const Pocket pocket = GetPocket();
  UnlockSlot = pocket.UnlockSlot;
  MaxSlot = pocket.MaxSlot;
  if (IsActiveAndEnabled()) UpdateInventory();
}

void HallItemPage::OnItemButtonPointerUp(int index) {
  // A negative index or an empty page is stored as -1, meaning that nothing is selected.
  m_SelectedButtonIndex = index < 0 || IsInventoryEmpty() ? -1 : ValidateSlotIndex(index);
  SetToSelectedItem(m_SelectedButtonIndex, true);
  const Slot item = ItemAt(m_SelectedButtonIndex);
  if (!item) {
    OnClearUI();
    ShowInfoIfAvailable(false);
    return;
  }
  ShowItemInfo(m_SelectedButtonIndex, false);
  // Groups not named below keep USE, for example a GachaponTicket.
  const char* action = "USE";
  if (item->ItemType == net::ItemGroupType::Equipment) action = "EQUIP";
  if (item->ItemType == net::ItemGroupType::LootBox) action = "OPEN";
  SetText(m_ButtonActionUseItemText, data::LocalizeSystem::Get(action));
}

void HallItemPage::ShowItemInfo(int index, bool) {
  const Slot item = ItemAt(index);
  if (!item) return;
  // Comes before the lookup of the description, so an item without one also stops being new.
  economy::RemoveNewItem(item->UID);
  if (const auto cell = ElementAt(Cells(), index)) cell->SetNew(false);
  const auto description = battle::InventoryHelper::GetData(*item);
  if (!description) return;
  Describe(*description);
  ShowStatRows(m_ItemStatus, *description, true);
  if (m_InfoCell) m_InfoCell->UpdateGridItem(*item);
  ShowUI();
}

void HallItemPage::UseUp(const net::SlotData& used) {
  auto entry = std::ranges::find(Items, used.UID, [](const Slot& item) { return item->UID; });
  if (entry == Items.end()) {
    entry = std::ranges::find(Items, used.ItemId, [](const Slot& item) { return item->ItemId; });
  }
  if (entry == Items.end()) return;
  // Keeps its own reference to the entry, so the calls below do not depend on the iterator if the
  // list changes. From here on the uid of this entry counts, as the one in `used` may be gone.
  const Slot stack = *entry;
  auto& owned = economy::VornInventoryManager::I();
  owned.DecreaseMailCopy(*stack, 1);
  owned.DecreaseItemAmount(GetPocket().Group, stack->ItemId, stack->UID, 1);
}

HallItemPage::Pocket VornHallInventoryMaterial::GetPocket() const {
  return {economy::VornInventoryManager::I().BackpackMaterialList,
          battle::InventoryHelper::Unlocked().BackpackUnlockMaterialCapacity,
          battle::InventoryHelper::Current().BackpackMaxMaterialCapacity,
          net::ItemGroupType::Material};
}

}  // namespace ui
