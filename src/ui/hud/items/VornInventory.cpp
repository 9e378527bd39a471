/*
 * Runs the item page: it draws the backpack cells, worn equipment and quick slots, and turns taps
 * and drags into callbacks or quick slot changes. Select is the center of it, because it derives
 * both selected indices and the description from one item, and UpdateGrid repeats it after each
 * redraw. A drag starts in Lift, which remembers the item and its origin, and ends in a drop
 * handler that fetches the item through TakeLifted. Sorting mode reuses the selection as the first
 * half of a swap, so it blocks lifting and using.
 */
#include "ui/hud/items/VornInventory.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/OwnInventory.h"
#include "battle/client/items/QuickSlots.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"
#include "framework/sound/SoundManager.h"
#include "framework/sound/VornSoundObject.h"
#include "framework/sound/VornSoundSystem.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/SlotData.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/InteractiveItemButton.h"
#include "ui/widgets/items/ItemFacts.h"
#include "ui/widgets/items/UIDropEventListener.h"

namespace ui {

using battle::InventoryHelper;
using net::ItemGroupType;

namespace {

void PlayTap() {
  framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                     framework::UniversalSoundName::InteractInterface);
}

}  // namespace

REGISTER_CLASS(VornInventory, "Zarn.Vorn.Inventory.VornInventory");

void VornInventory::Setup(battle::client::OwnInventory& inventory) {
  m_Inventory = &inventory;
  SetupBackpack(inventory.BackpackItemList, true, inventory.Capacity(),
                InventoryHelper::Current().BackpackMaxCapacity);
  for (const engine::Ref<BridgeUI>& cell : m_EquipItemButtons) {
    cell->Button->IsDropable = false;
    // A double tap on a worn item does nothing.
    cell->Button->OnPointerDoubleClickMode = nullptr;
  }
  for (int index = 0; const engine::Ref<BridgeUI>& cell : m_QuickSlots) {
    InteractiveItemButton& button = *cell->Button;
    // The index identifies the quick slot in the handlers below.
    button.Setup(index++);
    button.OnPointerClickMode = {this, &VornInventory::OnQuickSlotPointerUp};
    button.OnPointerDragMode = {this, &VornInventory::OnQuickSlotPointerDragUp};
    button.OnPointerDropUp = {this, &VornInventory::OnQuickSlotPointerDropUp};
    WireDragging(button);
  }
  // Both areas share one handler, so a drop on either of them drops the item.
  for (const auto& area : {m_InventoryDropArea, m_TrashArea}) {
    area->SetOnDropCallback({this, &VornInventory::OnPointerDropUp}, false);
  }
  inventory.OnEquipmentChanged.Add(this, &VornInventory::OnEquipmentChanged);
  // A disabled page skips the redraw, because OpenBackpack draws everything again.
  inventory.Shortcuts().OnChanged.Add(this, [this](int) {
    if (IsActiveAndEnabled()) UpdateGrid();
  });
}

void VornInventory::OpenBackpack() {
  OnPointerEndDrag();
  // Must come before UpdateGrid, which would select the old item again.
  m_Selected = nullptr;
  UpdateGrid();
}

void VornInventory::Close() {
  OnPointerEndDrag();
  SetSortingMode(false);
  IVornInventory::Close();
}

void VornInventory::SetSortingMode(bool isSorting) {
  m_SortItem = isSorting;
  // Close also calls this method, so the toggle has to follow the mode.
  m_SortToggle->SetSilently(isSorting);
  // Clears the selection in both directions. Otherwise an item selected for reading would count as
  // the first one of a swap.
  OnPointerClearUp();
}

// Both arguments are ignored.
void VornInventory::UpdateGrid(int, bool) {
  // When the class is known, its capacity determines the number of cells.
  if (m_Inventory->HasClassCapacity()) MaxSlot = m_Inventory->Capacity();
  UnlockSlot = m_Inventory->Capacity();
  CartSlot = m_Inventory->CartSlots();
  DrawCells();
  DrawEquipment();
  for (int index = 0; index < std::ssize(m_QuickSlots); ++index) UpdateQuickSlot(index);
  // Selects by item and not by index, because the redraw may have moved it to another cell. If it
  // is gone, the selection ends here.
  Select(m_Selected);
}

void VornInventory::FillCell(BridgeUI& cell, int index) {
  IVornInventory::FillCell(cell, index);
  // The cart cells are the last ones. With 30 cells and 5 cart slots, they are those from 25 to
  // 29.
  const bool isCart = index >= MaxSlot - CartSlot;
  SetShown(cell.CartSlot, isCart);
  if (isCart) {
    cell.SetCartSlotColor();
  } else {
    cell.SetNormalSlotColor();
  }
  // Cells from the current capacity onwards are locked. When the class is known, MaxSlot equals
  // the capacity and no cell below it is locked.
  cell.SetItemLock(index >= UnlockSlot);
  cell.ShowQuickSlotId(m_Inventory->Shortcuts().GetQuickSlotId(ItemAt(index)));
}

void VornInventory::DrawEquipment() {
  // The cells must be in the order of EquipmentDictType, since their position is the index for
  // WornAt.
  for (int index = 0; const engine::Ref<BridgeUI>& cell : m_EquipItemButtons) {
    cell->UpdateQuickSlot(WornAt(index++));
    cell->ShowSubClass();
  }
}

void VornInventory::UpdateQuickSlot(int index) {
  m_QuickSlots[index]->UpdateQuickSlot(m_Inventory->Shortcuts().At(index));
}

void VornInventory::OnEquipmentChanged(net::EquipmentSubType place, int32_t, bool isEquipped) {
  // Taking something off causes no bounce.
  if (isEquipped) m_EquipItemButtons.at(net::InventoryData::GetEquipIndex(place))->Bounce();
}

IVornInventory::Slot VornInventory::WornAt(int index) const {
  const Slot item = m_Inventory->EquipmentItemDict[net::InventoryData::EquipmentDictType.at(index)];
  // An empty place holds an entry without a positive id, which is turned into null here so that
  // callers need only one test.
  return item->ItemId > 0 ? item : nullptr;
}

// An item that is neither in the backpack nor worn is not selected.
void VornInventory::Select(Slot item) {
  m_SelectedButtonIndex = item ? Items.IndexOf(item) : -1;
  m_EquipmentSelectedButtonIndex = -1;
  // The test of the item matters: WornAt gives null for empty places, so a null item would
  // otherwise match one of them.
  for (int index = 0; item && index < std::ssize(m_EquipItemButtons); ++index) {
    if (WornAt(index) == item) m_EquipmentSelectedButtonIndex = index;
  }
  const bool isWorn = m_EquipmentSelectedButtonIndex >= 0;
  m_Selected = isWorn || m_SelectedButtonIndex >= 0 ? item : nullptr;
  SetToSelectedItem(m_SelectedButtonIndex, true);
  SetToSelectedEquipItem(m_EquipmentSelectedButtonIndex, true);

  ResetItemText();
  const auto description = m_Selected ? InventoryHelper::GetData(*m_Selected) : nullptr;
  // With nothing selected, or an item missing in the tables, the guide text and the character's
  // own statistics appear.
  if (!description) {
    SetShown(m_GuideText, true);
    return ShowOwnStatistics();
  }
  Describe(*description);
  if (!isWorn) return;
  // For worn items, the rows of statistics take the place of the info text.
  SetText(m_ItemInfo, "");
  ShowStatRows(m_ItemStatus, *description);
}

void VornInventory::ShowOwnStatistics() {
  const auto self = battle::LocalCharacter();
  // Without a character or a known weapon, the displayed statistics stay as they are.
  const auto weapon = self ? InventoryHelper::GetEquipment(self->UserDetail->WeaponId) : nullptr;
  if (weapon) UpdatePlayerStat(*self, weapon->CharacterClassId);
}

void VornInventory::OnPointerClearUp() {
  // This can run before Setup, when there is no inventory to read the worn equipment from.
  if (m_Inventory) Select(nullptr);
}

void VornInventory::OnItemButtonPointerUp(int index) {
  m_SortItem ? ChooseForSwap(ItemAt(index)) : Select(ItemAt(index));
  PlayTap();
}

void VornInventory::ChooseForSwap(Slot item) {
  // Read before Select, which changes the selected index. The first tap selects an item and the
  // second swaps it and clears the selection. Tapping the same item twice only deselects it, and
  // tapping an empty cell keeps the first choice.
  const Slot first = ItemAt(m_SelectedButtonIndex);
  if (!item) return;
  Select(first ? nullptr : item);
  if (first && first != item) m_OnSortItem(first->SlotId, item->SlotId);
}

void VornInventory::OnEquipItemPointerUp(int index) {
  if (m_SortItem || !WornAt(index)) return;
  Select(WornAt(index));
  PlayTap();
}

void VornInventory::OnQuickSlotPointerUp(int index) {
  if (m_SortItem) return;
  // If a backpack item is selected, the tap only clears that selection. Otherwise it empties the
  // quick slot.
  if (m_SelectedButtonIndex < 0) m_Inventory->Shortcuts().Remove(index);
  OnPointerClearUp();
}

void VornInventory::OnUseItemPointerUp() {
  const Slot item = ItemAt(m_SelectedButtonIndex);
  if (!item || m_SortItem) return;
  // Consumables are of the type Item. Anything else in the backpack goes to the equip callback.
  if (item->ItemType == ItemGroupType::Item) {
    m_OnUseItem(item);
  } else {
    m_OnEquip(item, 0, 0);
  }
}

void VornInventory::OnItemButtonPointerDragUp(int index, engine::Vector2 position) {
  Lift(ItemAt(index), Origin::Grid, position);
}

void VornInventory::OnEquipItemPointerDragUp(int index, engine::Vector2 position) {
  Lift(WornAt(index), Origin::Equipment, position);
}

void VornInventory::OnQuickSlotPointerDragUp(int index, engine::Vector2 position) {
  Lift(m_Inventory->Shortcuts().At(index), Origin::QuickSlot, position);
}

// Common start of a drag from the grid, the equipment or a quick slot. The item is also selected,
// because TakeLifted later compares the two.
void VornInventory::Lift(Slot item, Origin origin, engine::Vector2 position) {
  if (!item || m_SortItem) return;
  Select(item);
  m_Lifted = item;
  m_LiftedFrom = origin;
  ShowDragGhost(*item, position);
  SetShown(m_ItemDraggingBlockEquiped, true);
  // This block appears only for worn items, while the one for the equipment appears for each
  // origin.
  SetShown(m_ItemDraggingBlockInventory, origin == Origin::Equipment);
  SetShown(m_InventoryDropArea, true);
}

IVornInventory::Slot VornInventory::TakeLifted() {
  // Must be read before OnPointerEndDrag, which clears m_Lifted. If the item vanished during the
  // drag, UpdateGrid has cleared m_Selected, so the two differ and the drop has no item.
  const Slot item = m_IsDragging && m_Lifted == m_Selected ? m_Lifted : nullptr;
  OnPointerEndDrag();
  return item;
}

void VornInventory::OnUseItemPointerDropUp(int targetIndex) {
  const Slot item = TakeLifted();
  // The origin decides what a drop on a backpack cell means. From a quick slot, the target takes
  // over that slot. Worn items are taken off if there is room. Gear from the grid is equipped,
  // whatever the target is, and other items swap places with the target. m_LiftedFrom is still
  // valid here because ending the drag does not reset it.
  const Slot target = ItemAt(targetIndex);
  if (!item || item == target) return;
  battle::client::QuickSlots& shortcuts = m_Inventory->Shortcuts();
  if (m_LiftedFrom == Origin::QuickSlot) {
    shortcuts.SortQuickSlot(shortcuts.GetQuickSlotId(item), target);
  } else if (m_LiftedFrom == Origin::Equipment) {
    if (CheckBackpackAvailable()) m_OnUnEquip(item, 0);
  } else if (item->ItemType != ItemGroupType::Item) {
    m_OnEquip(item, 0, 0);
  } else if (target) {
    m_OnSortItem(item->SlotId, target->SlotId);
  }
}

void VornInventory::OnQuickSlotPointerDropUp(int targetIndex) {
  m_Inventory->Shortcuts().SortQuickSlot(targetIndex, TakeLifted());
}

void VornInventory::OnPointerDropUp() {
  if (const Slot item = TakeLifted()) m_OnDrop(item, 0);
}

void VornInventory::OnPointerDragUp() {
  IVornInventory::OnPointerDragUp();
  // When no drag is in progress after the release, the lift is undone here, which also hides the
  // drop area.
  if (!m_IsDragging) OnPointerEndDrag();
}

void VornInventory::OnPointerEndDrag() {
  IVornInventory::OnPointerEndDrag();
  m_Lifted = nullptr;
  SetShown(m_InventoryDropArea, false);
}

}  // namespace ui
