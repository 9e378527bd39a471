#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/inventory/HallInventoryRecords.h"

namespace battle {
class VornActorCharacter;
}

namespace engine {
class Button;
class Image;
class Label;
class Object;
}  // namespace engine

namespace net {
struct BridgeItem;
struct SlotData;
}  // namespace net

namespace ui {
class BridgeUI;
class InteractiveItemButton;
class ItemDragHandle;
class ItemGrid;
class PanelPlayerStat;
}  // namespace ui

namespace ui {

ENUM(ZarnInventoryTabBar, int32_t, All, UpperHead, Body, Back, Arm, Leg, MiddleHead, LowerHead,
     Tail, LowerBody);

// Base of the inventory panels: a scrolling grid of cells, cells for equipment, and a description
// of the selected item. Sorting and tabs only move the cells, which keep their slots. The lists
// belong to the panel's owner, who gets the player's actions through the callbacks. A template may
// omit everything except the grid.
class IVornInventory : public engine::Component {
 public:
  using Slot = engine::Shared<net::SlotData>;
  using Slots = engine::List<Slot>;

  int MaxSlot = 0;                          // number of cells in a pre-allocated grid
  int UnlockSlot = 0;                       // number of usable cells
  int CartSlot = 0;                         // number of cells added by a cart; they are at the end
  engine::Ref<PanelPlayerStat> PlayerStat;  // optional
  net::CharacterGender Gender = net::CharacterGender::None;  // for items with different icons

  engine::Callback<Slot, int, int> m_OnEquip;  // item, target slot and class
  engine::Callback<Slot, int> m_OnUnEquip;     // item and class
  engine::Callback<Slot> m_OnUseItem;
  engine::Callback<Slot, int> m_OnDrop;  // quantity 0 means the whole stack
  engine::Callback<int, int> m_OnSortItem;
  // The owner must ask for confirmation, and then call the last argument.
  engine::Callback<Slot, net::InventoryType, engine::Callback<>> OnSell;
  engine::Callback<> OnBackpackFull;  // there is no room for an item
  engine::Callback<> OnClose;         // the player wants to close the screen
  engine::Event<> OnResetSelectedItem;
  std::function<bool(int32_t uid)> IsNewItem;  // if it is not set, no item is marked as new

  virtual net::InventoryType InventoryType() const { return net::InventoryType::Utility; }

  // A pre-allocated grid shows all its slots. Any other grid has one cell for each item.
  virtual void SetupBackpack(Slots backpackItems, bool isPreAllocateSlot, int unlockSlot,
                             int maxSlot);
  // Call it when the screen opens.
  virtual void OpenBackpack();
  void Open();
  virtual void Close();
  void Active(bool isActive);
  bool IsOpen() const;

  // Updates one slot. With -1, updates all slots, sorts the cells and selects the first one.
  virtual void UpdateGrid(int slotId = -1, bool ignoreSelectFirstSlot = false);
  // Updates the grid and the counter. Call it when the owner's list has changed. The same item
  // stays selected. If it is gone, nothing is selected.
  void UpdateInventory();
  void UpdateSlotAmount();
  // Shows the statistics, if the template has a panel for them.
  virtual void UpdatePlayerStat(const battle::VornActorCharacter& actor, int32_t classId);
  // Sorts by group, sub-type, falling rarity and name. Empty cells are at the end.
  void SortingItem();
  void OnClickTabInventory(ZarnInventoryTabBar tab, bool selectsFirst);
  void OnClickTypeTab(ZarnInventoryTabBar tab) { OnClickTabInventory(tab, true); }
  // Selects the first listed item with this id. If there is none, nothing is selected.
  bool SelectItem(int32_t itemId);
  static net::EquipmentSubType GetEquipmentSubTypeWithTab(ZarnInventoryTabBar tab);

  void ResetSelectedItem();
  // False for rented items and for items without a price.
  bool IsItemSellable(int index) const;
  bool IsSlotEmpty(int index) const;
  // Returns whether there is room for one more item. If not, raises OnBackpackFull.
  bool CheckBackpackAvailable() const;
  bool IsInventoryEmpty() const { return Items.IsNoneOrEmpty(); }
  // The nearest valid index; 0 if there are no items.
  int ValidateSlotIndex(int index) const;
  // Whether a card fits a card slot.
  static bool ValidateEquipSlot(const net::SlotData& slot, int equipmentSlot);
  // The total for all parts and classes.
  static int EquippedCount(
      const engine::Dict<net::EquipmentPart, engine::Dict<int32_t, Slot>>& equippedItems);
  // The slot of the first visible cell; -1 if that cell has no item.
  int GetFirstIndexFound() const;

  // By slot. Cells that are not visible are none.
  const std::vector<engine::Ref<BridgeUI>>& Cells() const;
  const std::vector<engine::Ref<BridgeUI>>& EquipmentCells() const { return m_EquipItemButtons; }

  // Called by the buttons of the template.
  virtual void OnUseItemPointerUp() {}  // also called by a double tap on a cell
  virtual void OnDiscardPointerUp() {}
  virtual void OnConvertItemPointerUp() {}
  virtual void OnSendGiftPointerUp() {}
  virtual void OnCancelPointerUp() {}
  virtual void OnCloseWindowPointerUp() { OnClose(); }
  void OnClickSell();

  FIELDS(PlayerStat, m_Grid, m_EquipItemButtons, m_SlotAmountText, m_SlotAmountColorArray,
         m_ItemName, m_ItemNamePanel, m_ItemType, m_ItemInfo, m_InfoIcon, m_InfoIconFrame,
         m_ItemStatus, m_GuideText, m_GroupButton, m_GroupSelected, m_GroupUnselected,
         m_ButtonActionUseItem, m_ButtonActionUseItemText, m_ButtonActionCloseWindow, m_SellButton,
         m_ItemImageDrag, m_ItemDraggingBlockEquiped, m_ItemDraggingBlockInventory)
  OPERATIONS(&IVornInventory::OnUseItemPointerUp, &IVornInventory::OnDiscardPointerUp,
             &IVornInventory::OnConvertItemPointerUp, &IVornInventory::OnSendGiftPointerUp,
             &IVornInventory::OnCancelPointerUp, &IVornInventory::OnCloseWindowPointerUp,
             &IVornInventory::OnClickSell, &IVornInventory::OnClickTypeTab)

 protected:
  // The gestures on cells of the grid and on cells for equipment: a tap, a hold that starts a drag,
  // and a drop.
  virtual void OnItemButtonPointerUp(int /*index*/) {}
  virtual void OnItemButtonPointerDragUp(int /*index*/, engine::Vector2 /*position*/) {}
  virtual void OnEquipItemPointerUp(int /*index*/) {}
  virtual void OnEquipItemPointerDragUp(int /*index*/, engine::Vector2 /*position*/) {}
  virtual void OnUseItemPointerDropUp(int /*targetIndex*/) {}
  virtual void OnInventorySlotEmpty(int /*index*/) {}  // any press on a cell of the grid
  // The finger was released. A drop may follow, and OnPointerEndDrag if the finger has moved.
  virtual void OnPointerDragUp();
  virtual void OnPointerEndDrag() { m_IsDragging = false; }
  void OnPointerDraging(engine::Vector2 position);
  virtual void OnPointerClearUp() {}  // the finger scrolls the list

  virtual void SwitchTab() {}
  virtual void ShowItemInfo(int /*index*/, bool /*isEquipment*/) {}
  // Clears the description. With OnClearUI, it also hides the buttons and marks for it.
  virtual void ResetItemText();
  virtual void OnClearUI();
  virtual void FillCell(BridgeUI& cell, int index);
  // If it is false, the cell of the item stays empty.
  virtual bool IsShown(const net::SlotData& /*item*/) const { return true; }

  // None if the index is out of range.
  Slot ItemAt(int index) const;
  // Shows all slots in order.
  void DrawCells();
  // Connects the gestures that all kinds of cells share.
  void WireDragging(InteractiveItemButton& button);
  void ShowDragGhost(const net::SlotData& item, engine::Vector2 position);
  void SetToSelectedItem(int index, bool isSelected);
  void SetToSelectedEquipItem(int index, bool isSelected);
  // Shows name, kind, text and icon.
  void Describe(const net::BridgeItem& item);
  void SetItemName(const std::string& name);
  void HideStatRows();
  void ShowInfoIfAvailable(bool isAvailable);
  void ShowUI();
  void HideUI();

  Slots Items;
  int m_SelectedButtonIndex = -1;
  int m_EquipmentSelectedButtonIndex = -1;
  int32_t m_SelectedUid = -1;  // finds the selected item again after a change
  bool m_IsDragging = false;   // the finger has moved since the hold
  ZarnInventoryTabBar m_CurrentTab = ZarnInventoryTabBar::All;

  std::vector<engine::Ref<BridgeUI>> m_EquipItemButtons;
  engine::Ref<engine::Label> m_ItemType;
  engine::Ref<engine::Label> m_ItemInfo;
  std::vector<engine::Ref<engine::Label>> m_ItemStatus;
  engine::Ref<engine::Button> m_ButtonActionUseItem;
  engine::Ref<engine::Label> m_ButtonActionUseItemText;
  engine::Ref<engine::Object> m_ItemDraggingBlockEquiped;
  engine::Ref<engine::Object> m_ItemDraggingBlockInventory;
  engine::Ref<engine::Object> m_GuideText;  // visible while there is no description

 private:
  int CellCount() const;
  void WireGridCell(InteractiveItemButton& button);
  void WireEquipmentCells();
  void SetButtonsUsable(bool isUsable);
  void OnSellConfirm();

  bool m_IsPreAllocateSlot = false;
  engine::Ref<ItemGrid> m_Grid;
  engine::Ref<engine::Label> m_SlotAmountText;
  std::vector<engine::Color> m_SlotAmountColorArray;  // full, not full
  engine::Ref<engine::Label> m_ItemName;
  engine::Ref<engine::Object> m_ItemNamePanel;
  engine::Ref<engine::Image> m_InfoIcon;
  engine::Ref<engine::Image> m_InfoIconFrame;
  engine::Ref<engine::Object> m_GroupButton;
  engine::Ref<engine::Object> m_GroupSelected;
  engine::Ref<engine::Object> m_GroupUnselected;
  engine::Ref<engine::Button> m_ButtonActionCloseWindow;
  engine::Ref<engine::Object> m_SellButton;
  engine::Ref<ItemDragHandle> m_ItemImageDrag;
};

}  // namespace ui
