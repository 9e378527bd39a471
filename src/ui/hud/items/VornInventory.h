#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "ui/widgets/items/IVornInventory.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace engine {
class Toggle;
}

namespace ui {
class BridgeUI;
class UIDropEventListener;
}  // namespace ui

namespace ui {

// The item page of the backpack: the stacks in the order of their slots, the worn equipment, and
// the quick slots. A double tap uses or equips an item. Holding lifts it, to drop it on another
// cell or outside.
class VornInventory : public IVornInventory {
 public:
  void Setup(battle::client::OwnInventory& inventory);
  void OpenBackpack() override;
  void Close() override;
  // Always updates everything. The selected item stays selected, even if it has moved.
  void UpdateGrid(int slotId = -1, bool ignoreSelectFirstSlot = false) override;
  void OnUseItemPointerUp() override;
  // They are visible while nothing is selected. Call it when they have changed.
  void ShowOwnStatistics();

  // In this mode, items cannot be lifted or used. Tapping two items swaps their places. The mode
  // ends when the page closes.
  void SetSortingMode(bool isSorting);

  const std::vector<engine::Ref<BridgeUI>>& QuickSlotCells() const { return m_QuickSlots; }

  FIELDS(BASE(IVornInventory), m_QuickSlots, m_InventoryDropArea, m_TrashArea, m_SortToggle)
  OPERATIONS(&VornInventory::SetSortingMode)

 private:
  enum class Origin { Grid, Equipment, QuickSlot };

  void FillCell(BridgeUI& cell, int index) override;
  void DrawEquipment();
  void UpdateQuickSlot(int index);
  void OnEquipmentChanged(net::EquipmentSubType place, int32_t itemId, bool isEquipped);
  // None if nothing is worn there.
  Slot WornAt(int index) const;

  void OnItemButtonPointerUp(int index) override;
  void OnEquipItemPointerUp(int index) override;
  void OnQuickSlotPointerUp(int index);
  void Select(Slot item);
  void ChooseForSwap(Slot item);
  void OnPointerClearUp() override;

  void OnItemButtonPointerDragUp(int index, engine::Vector2 position) override;
  void OnEquipItemPointerDragUp(int index, engine::Vector2 position) override;
  void OnQuickSlotPointerDragUp(int index, engine::Vector2 position);
  void Lift(Slot item, Origin origin, engine::Vector2 position);
  // Ends the drag. Returns the lifted item if it was moved and still exists.
  Slot TakeLifted();
  void OnUseItemPointerDropUp(int targetIndex) override;
  void OnQuickSlotPointerDropUp(int targetIndex);
  void OnPointerDropUp();
  void OnPointerDragUp() override;
  void OnPointerEndDrag() override;

  engine::Ref<battle::client::OwnInventory> m_Inventory;
  Slot m_Selected;
  Slot m_Lifted;
  Origin m_LiftedFrom = Origin::Grid;
  bool m_SortItem = false;  // the selected item is the first one of a swap

  std::vector<engine::Ref<BridgeUI>> m_QuickSlots;
  engine::Ref<UIDropEventListener> m_InventoryDropArea;
  engine::Ref<UIDropEventListener> m_TrashArea;
  engine::Ref<engine::Toggle> m_SortToggle;
};

}  // namespace ui
