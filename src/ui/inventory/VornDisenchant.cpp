/*
 * Collects items to salvage and previews what they yield. A drag selects the item, the drop raises
 * its count in m_SalvageItemList, and that list feeds the rows of the area, the amounts left in
 * the grid, the products and the request. The player's stacks are not changed here, since the grid
 * only subtracts the chosen counts from what it shows. Opening the panel, or a change of the shown
 * inventory while it is open, empties the list.
 */
#include "ui/inventory/VornDisenchant.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "economy/inventory/Recipes.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/ItemDropHandle.h"
#include "ui/widgets/items/ItemFacts.h"
#include "ui/widgets/items/ItemGrid.h"
#include "ui/widgets/rewards/RewardUI.h"

namespace ui {

using battle::InventoryHelper;
using economy::VornInventoryManager;

REGISTER_CLASS(VornDisenchant, "Zarn.Vorn.Inventory.VornDisenchant");

void VornDisenchant::OnCreate() {
  // The argument is not needed: the dragged item is the selected one, because
  // OnItemButtonPointerDragUp selects it first.
  m_DragAreaTargetDrop->DropCallback = [this](int) { OnDropPointerUp(); };
  VornInventoryManager::I().OnUpdateInventory.Add(this, &VornDisenchant::OnUpdateInventory);
}

void VornDisenchant::OnOpenPanel(net::InventoryType type) {
  m_Type = type;
  const auto& owned = VornInventoryManager::I();
  const auto& unlocked = InventoryHelper::Unlocked();
  const auto& most = InventoryHelper::Current();
  if (type == net::InventoryType::Card) {
    SetupBackpack(owned.BackpackCardList, true, unlocked.BackpackUnlockCardCapacity,
                  most.BackpackMaxCardCapacity);
  } else {
    SetupBackpack(owned.BackpackFashionList, true, unlocked.BackpackUnlockFashionCapacity,
                  most.BackpackMaxFashionCapacity);
  }
  SetDefault();
}

void VornDisenchant::SetDefault() {
  // Emptied before anything is drawn, because IsShown and FillCell subtract these counts. The
  // selection comes last, as it follows the order of the grid.
  m_SalvageItemList.clear();
  UpdateSlotAmount();
  UpdateSalvageItemUI();
  SelectFirst();
}

// Clears the selection, because the chosen items may be gone.
void VornDisenchant::OnUpdateInventory(net::InventoryType type) {
  // A change while the panel is closed is skipped, because OnOpenPanel resets the choice anyway.
  if (type == m_Type && IsActiveAndEnabled()) SetDefault();
}

void VornDisenchant::SendSalvageRequest() {
  const auto items = economy::Items::New();
  // Each chosen stack gives one line, so three units of the same stack become one line with an
  // amount of 3. The list is kept after sending and is emptied when the inventory changes.
  for (const Chosen& each : m_SalvageItemList) {
    const auto line = engine::New<net::UserItem>();
    line->Id = each.Item->UID;
    line->ItemId = each.Item->ItemId;
    line->Amount = each.Count;
    items.Add(line);
  }
  OnSendSalvageRequest(items, m_Type);
}

int32_t VornDisenchant::ChosenOf(const net::SlotData& item) const {
  for (const Chosen& each : m_SalvageItemList) {
    // Compares the objects, not their item ids, so two stacks of the same item are counted
    // separately.
    if (each.Item.Get() == &item) return each.Count;
  }
  return 0;
}

bool VornDisenchant::IsShown(const net::SlotData& item) const {
  // Items with an expiry date are left out. A stack of 3 stays visible with 2 units chosen and
  // disappears with the third.
  return item.ExpireDate == 0 && item.Quantity > ChosenOf(item);
}

void VornDisenchant::FillCell(BridgeUI& cell, int index) {
  IVornInventory::FillCell(cell, index);
  if (IsSlotEmpty(index)) return;
  const net::SlotData& item = *ItemAt(index);
  // With 5 in the stack and 2 chosen, the cell shows 3. A remainder of 1 is shown without a
  // number.
  const int32_t left = item.Quantity - ChosenOf(item);
  SetText(cell.QuantityTextMesh, AmountText(left));
  SetShown(cell.QuantityTextMesh, left != 1);
  const bool isSalvageable = !economy::FindProducts(item.ItemId).empty();
  cell.SlotRoot->GetComponent<engine::CanvasGroup>()->Alpha = isSalvageable ? 1 : 0.3F;
}

void VornDisenchant::SelectFirst() {
  // Searches in the order of the grid, which may differ from the order of the slots, and skips
  // items that yield nothing. If none is left, -1 clears the selection.
  const auto& order = GetObject().GetComponentInChildren<ItemGrid>()->Order();
  const auto first = std::ranges::find_if(order, [this](int index) {
    return !IsSlotEmpty(index) && !economy::FindProducts(ItemAt(index)->ItemId).empty();
  });
  OnItemButtonPointerUp(first == order.end() ? -1 : *first);
}

void VornDisenchant::OnItemButtonPointerUp(int index) {
  m_SelectedButtonIndex = IsSlotEmpty(index) ? -1 : index;
  SetToSelectedItem(m_SelectedButtonIndex, true);
  m_SelectedButtonIndex < 0 ? OnClearUI() : ShowItemInfo(index, false);
  ShowInfoIfAvailable(m_SelectedButtonIndex >= 0);
}

void VornDisenchant::ShowItemInfo(int index, bool) {
  // The slot must be filled. OnItemButtonPointerUp checks this before it calls.
  const auto facts = InventoryHelper::GetData(*ItemAt(index));
  if (!facts) return;
  Describe(*facts);
  ShowStatRows(m_ItemStatus, *facts, true);
  m_InfoCell->UpdateGridItem(*ItemAt(index));
}

void VornDisenchant::OnItemButtonPointerDragUp(int index, engine::Vector2 position) {
  // Items without products cannot be dragged, so they do not reach the salvage area this way.
  if (IsSlotEmpty(index) || economy::FindProducts(ItemAt(index)->ItemId).empty()) return;
  OnItemButtonPointerUp(index);
  ShowDragGhost(*ItemAt(index), position);
}

void VornDisenchant::OnDropPointerUp() {
  const Slot item = ItemAt(m_SelectedButtonIndex);
  // Reading the flag also clears it, even if no item is selected, so a second drop without a new
  // drag adds nothing.
  if (!std::exchange(m_IsDragging, false) || !item) return;
  auto chosen = std::ranges::find(m_SalvageItemList, item, &Chosen::Item);
  // A new entry starts with a count of 0, and the increment below makes it 1. Further drops of the
  // same stack raise the same entry.
  if (chosen == m_SalvageItemList.end()) chosen = m_SalvageItemList.insert(chosen, {item});
  ++chosen->Count;
  UpdateSalvageItemUI();
  // The whole stack is now chosen and IsShown hides it, so the selection moves to another item.
  if (item->Quantity == chosen->Count) SelectFirst();
}

void VornDisenchant::CancelSalvage(Slot item) {
  const auto chosen = std::ranges::find(m_SalvageItemList, item, &Chosen::Item);
  // An entry is removed with its last unit, so no row with a count of 0 remains.
  if (--chosen->Count == 0) m_SalvageItemList.erase(chosen);
  UpdateSalvageItemUI();
}

void VornDisenchant::UpdateSalvageItemUI() {
  m_DragAreaContent->Show<BridgeUI>(m_SalvageItemList, [this](BridgeUI& row, const Chosen& each) {
    // The row needs the chosen count as its quantity. Writing it into the item itself would change
    // the player's stack.
    const Slot shown = each.Item->Clone();
    shown->Quantity = each.Count;
    row.UpdateGridItem(*shown);
    auto& onCancel = row.SalvageItemCancelButton->OnClick;
    onCancel.RemoveAll(this);
    // Captures the item rather than `each`, because the entries move when the list grows or
    // shrinks.
    onCancel.Add(this, [this, item = each.Item] { CancelSalvage(item); });
  });
  SetShown(m_DragAreaInactive, m_SalvageItemList.empty());
  SetShown(m_SalvageButton, !m_SalvageItemList.empty());
  SortingItem();
  ShowReward();
}

void VornDisenchant::ShowReward() {
  const auto products = TotalProducts();
  // The amount is only shown if there is a single kind of product.
  const bool isSingle = products.size() == 1;
  m_Products->Show<RewardUI>(products, [&](RewardUI& cell, const economy::Product& each) {
    const auto facts = InventoryHelper::GetData(each.ItemId, each.Group);
    cell.Initialize(isSingle ? AmountText(each.Quantity) : "", facts ? facts->AssetPath : "");
  });
  SetShown(m_SingleSalvageValueText, products.empty());
}

std::vector<economy::Product> VornDisenchant::TotalProducts() const {
  std::vector<economy::Product> total;
  for (const Chosen& each : m_SalvageItemList) {
    for (economy::Product product : economy::FindProducts(each.Item->ItemId)) {
      // `product` is a copy, so the recipe keeps its amounts. If 2 units yield 5 each and 3 units
      // of another item yield 4 each of the same product, the total is 10 + 12 = 22.
      product.Quantity *= each.Count;
      const auto known = std::ranges::find_if(total, [&](const economy::Product& other) {
        return other.Group == product.Group && other.ItemId == product.ItemId;
      });
      // The cast gives both branches the type void, which the conditional operator needs here
      // because push_back returns nothing.
      known == total.end() ? total.push_back(product) : void(known->Quantity += product.Quantity);
    }
  }
  return total;
}

}  // namespace ui
