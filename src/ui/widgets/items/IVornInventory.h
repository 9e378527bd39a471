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

// Base of the inventory panels: a scrolling grid of cells, equipment cells, and an area that
// describes the selected item. Sorting and tabs only move the cells, which keep their slots.
// The lists belong to the panel's owner, who gets the player's wishes through the callbacks.
// A template may leave out every part but the grid.
class IVornInventory : public engine::Component {
 public:
  using Slot = engine::Shared<net::SlotData>;
  using Slots = engine::List<Slot>;

  int MaxSlot = 0;                                           // cells of a pre-allocated grid
  int UnlockSlot = 0;                                        // The number of usable cells.
  int CartSlot = 0;                                          // the last cells, which a cart adds
  engine::Ref<PanelPlayerStat> PlayerStat;                   // optional
  net::CharacterGender Gender = net::CharacterGender::None;  // chooses among an item's icons

  engine::Callback<Slot, int, int> m_OnEquip;  // The item, the target slot and the class.
  engine::Callback<Slot, int> m_OnUnEquip;     // The item and the class.
  engine::Callback<Slot> m_OnUseItem;
  engine::Callback<Slot, int> m_OnDrop;  // A quantity of 0 is the whole stack.
  engine::Callback<int, int> m_OnSortItem;
  // The owner confirms the sale and then calls the last argument.
  engine::Callback<Slot, net::InventoryType, engine::Callback<>> OnSell;
  engine::Callback<> OnBackpackFull;  // something was to go where no room is left
  engine::Callback<> OnClose;         // the player wants the screen around the panel closed
  engine::Event<> OnResetSelectedItem;
  std::function<bool(int32_t uid)> IsNewItem;  // without it nothing is marked as new

  virtual net::InventoryType InventoryType() const { return net::InventoryType::Utility; }

  // A pre-allocated grid shows all its slots; any other only as many cells as there are items.
  virtual void SetupBackpack(Slots backpackItems, bool isPreAllocateSlot, int unlockSlot,
                             int maxSlot);
  // Draws the grid for a screen that is being opened.
  virtual void OpenBackpack();
  void Open();
  virtual void Close();
  void Active(bool isActive);
  bool IsOpen() const;

  // One slot, or with -1 all of them, which also sorts the cells and selects the first.
  virtual void UpdateGrid(int slotId = -1, bool ignoreSelectFirstSlot = false);
  // After the owner's list has changed: the grid, the current tab and the counter.
  void UpdateInventory();
  void UpdateSlotAmount();
  // Fills the panel of statistics, where the template has one.
  virtual void UpdatePlayerStat(const battle::VornActorCharacter& actor, int32_t classId);
  // By group, sub-type, falling rarity and name; empty cells come last.
  void SortingItem();
  void OnClickTabInventory(ZarnInventoryTabBar tab, bool selectsFirst);
  void OnClickTypeTab(ZarnInventoryTabBar tab) { OnClickTabInventory(tab, true); }
  static net::EquipmentSubType GetEquipmentSubTypeWithTab(ZarnInventoryTabBar tab);

  void ResetSelectedItem();
  // Rented items and those without a price cannot be sold.
  bool IsItemSellable(int index) const;
  bool IsSlotEmpty(int index) const;
  // Whether one more item finds a slot. The owner tells the player if not.
  bool CheckBackpackAvailable() const;
  bool IsInventoryEmpty() const { return Items.IsNoneOrEmpty(); }
  // The nearest index within the items; 0 without any.
  int ValidateSlotIndex(int index) const;
  // Whether a card fits a card slot.
  static bool ValidateEquipSlot(const net::SlotData& slot, int equipmentSlot);
  // Over all parts and classes.
  static int EquippedCount(
      const engine::Dict<net::EquipmentPart, engine::Dict<int32_t, Slot>>& equippedItems);
  // The slot of the first cell on the screen; -1 where that shows no item.
  int GetFirstIndexFound() const;

  // By slot; none for those that are scrolled out of sight.
  const std::vector<engine::Ref<BridgeUI>>& Cells() const;
  const std::vector<engine::Ref<BridgeUI>>& EquipmentCells() const { return m_EquipItemButtons; }

  // What the template's buttons call.
  virtual void OnUseItemPointerUp() {}  // a double tap on a cell too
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
  // Gestures on grid cells and on equipment cells: a tap, a hold that starts a drag, a drop.
  virtual void OnItemButtonPointerUp(int /*index*/) {}
  virtual void OnItemButtonPointerDragUp(int /*index*/, engine::Vector2 /*position*/) {}
  virtual void OnEquipItemPointerUp(int /*index*/) {}
  virtual void OnEquipItemPointerDragUp(int /*index*/, engine::Vector2 /*position*/) {}
  virtual void OnUseItemPointerDropUp(int /*targetIndex*/) {}
  virtual void OnInventorySlotEmpty(int /*index*/) {}  // any press on a grid cell
  // The finger has let go; a drop may follow, and after a drag that has moved OnPointerEndDrag.
  virtual void OnPointerDragUp();
  virtual void OnPointerEndDrag() { m_IsDragging = false; }
  void OnPointerDraging(engine::Vector2 position);
  // Forgets every selection.
  virtual void OnPointerClearUp();

  virtual void SwitchTab() {}
  virtual void ShowItemInfo(int /*index*/, bool /*isEquipment*/) {}
  // Empties the description, and with OnClearUI also hides the buttons and marks that go with it.
  virtual void ResetItemText();
  virtual void OnClearUI();
  virtual void FillCell(BridgeUI& cell, int index);
  // Items that are not shown leave their cells empty.
  virtual bool IsShown(const net::SlotData& /*item*/) const { return true; }

  // None for an index out of range.
  Slot ItemAt(int index) const;
  // Shows all slots in their order.
  void DrawCells();
  // Connects the gestures that every kind of cell shares.
  void WireDragging(InteractiveItemButton& button);
  void ShowDragGhost(const net::SlotData& item, engine::Vector2 position);
  void SetToSelectedItem(int index, bool isSelected);
  void SetToSelectedEquipItem(int index, bool isSelected);
  // Name, kind, text and icon.
  void Describe(const net::BridgeItem& item);
  void SetItemName(const std::string& name);
  void HideStatRows();
  void ShowInfoIfAvailable(bool isAvailable);
  void ShowUI();
  void HideUI();

  Slots Items;
  int m_SelectedButtonIndex = -1;
  int m_EquipmentSelectedButtonIndex = -1;
  bool m_IsDragging = false;  // the finger has moved since the hold
  ZarnInventoryTabBar m_CurrentTab = ZarnInventoryTabBar::All;

  std::vector<engine::Ref<BridgeUI>> m_EquipItemButtons;
  engine::Ref<engine::Label> m_ItemType;
  engine::Ref<engine::Label> m_ItemInfo;
  std::vector<engine::Ref<engine::Label>> m_ItemStatus;
  engine::Ref<engine::Button> m_ButtonActionUseItem;
  engine::Ref<engine::Label> m_ButtonActionUseItemText;
  engine::Ref<engine::Object> m_ItemDraggingBlockEquiped;
  engine::Ref<engine::Object> m_ItemDraggingBlockInventory;

 private:
  int CellCount() const;
  void WireGridCell(InteractiveItemButton& button);
  void WireEquipmentCells();
  void SetButtonsUsable(bool isUsable);
  void OnSellConfirm();

  bool m_IsPreAllocateSlot = false;
  engine::Ref<ItemGrid> m_Grid;
  engine::Ref<engine::Label> m_SlotAmountText;
  std::vector<engine::Color> m_SlotAmountColorArray;  // Full, then not full.
  engine::Ref<engine::Label> m_ItemName;
  engine::Ref<engine::Object> m_ItemNamePanel;
  engine::Ref<engine::Image> m_InfoIcon;
  engine::Ref<engine::Image> m_InfoIconFrame;
  engine::Ref<engine::Object> m_GuideText;  // shown while nothing is described
  engine::Ref<engine::Object> m_GroupButton;
  engine::Ref<engine::Object> m_GroupSelected;
  engine::Ref<engine::Object> m_GroupUnselected;
  engine::Ref<engine::Button> m_ButtonActionCloseWindow;
  engine::Ref<engine::Object> m_SellButton;
  engine::Ref<ItemDragHandle> m_ItemImageDrag;
};

}  // namespace ui
