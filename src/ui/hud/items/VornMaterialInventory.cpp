/*
 * Draws the material cells and shows the details of the selected one. UpdateGrid redraws
 * everything and then repeats the click on the selected index, so the item info always follows the
 * new contents.
 */
#include "ui/hud/items/VornMaterialInventory.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "engine/reflect/Describe.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

REGISTER_CLASS(VornMaterialInventory, "Zarn.Vorn.Inventory.VornMaterialInventory");

void VornMaterialInventory::OpenBackpack() {
  // With -1 the choice is left to ValidateSlotIndex when UpdateGrid passes the index on.
  m_SelectedButtonIndex = -1;
  UpdateGrid();
}

void VornMaterialInventory::UpdateGrid(int, bool) {
  DrawCells();
  OnItemButtonPointerUp(m_SelectedButtonIndex);
}

void VornMaterialInventory::FillSlot(int amount) {
  UnlockSlot += amount;
  MaxSlot += amount;
  UpdateGrid();
}

void VornMaterialInventory::FillCell(BridgeUI& cell, int index) {
  IVornInventory::FillCell(cell, index);
  // UnlockSlot is a count, so with 20 the cells 0 to 19 are usable and 20 is the first locked one.
  cell.SetItemLock(index >= UnlockSlot);
  if (ItemAt(index)) {
    cell.SetNormalSlotColor();
  } else {
    cell.SetMaterialSlotColor();
  }
}

void VornMaterialInventory::OnItemButtonPointerUp(int index) {
  index = ValidateSlotIndex(index);
  if (IsSlotEmpty(index)) {
    OnClearUI();
    return;
  }
  m_SelectedButtonIndex = index;
  SetToSelectedItem(index, true);
  ShowItemInfo(index, false);
}

void VornMaterialInventory::ShowItemInfo(int index, bool) {
  const auto description = battle::InventoryHelper::GetData(*ItemAt(index));
  if (!description) return;
  Describe(*description);
  ShowStatRows(m_ItemStatus, *description);
}

}  // namespace ui
