#pragma once

#include "ui/wardrobe/WornPage.h"

namespace ui {

// The fitting room's page for cards. The class has twelve slots on its body, which the account's
// level unlocks one by one. The player inserts a card with a double tap or by dragging it to a
// slot, or uses the button and then taps one of the highlighted slots.
class VornCard : public WornPage {
 public:
  engine::Callback<const std::string&> OnMessage;  // why a card cannot be inserted

  net::InventoryType InventoryType() const override { return net::InventoryType::Card; }

  void Close() override;
  // Call it when a card was inserted. When one was removed, call Refresh instead.
  void EquipItem(net::EquipmentPart part);

  void OnUseItemPointerUp() override;
  void OnCancelPointerUp() override { ActiveHighlightMode(false); }

  FIELDS(BASE(WornPage), m_ButtonActionCancel)

 private:
  Pocket GetPocket() const override;
  const economy::Worn& WornItems() const override;
  net::EquipmentPart GetEquipmentPart(int index) const override;
  void FillCell(BridgeUI& cell, int index) override;
  void DrawWorn(int index) override;
  void OnItemButtonPointerUp(int index) override;
  void OnClearUI() override;
  void ShowItemInfo(int index, bool isEquipment) override;

  void OnEquipItemPointerUp(int index) override;
  void OnEquipItemPointerDragUp(int index, engine::Vector2 position) override;
  void OnDoubleClickCard();
  void OnUseItemPointerDropUp(int targetIndex) override;

  bool IsLocked(int slot) const;
  // The best slot for a card: an empty one, or else an unlocked one, or else any that fits. -1 if
  // there is none.
  int FindFirstEquipSlot(const net::SlotData& card) const;
  // Requests to insert the selected card into this slot, if it fits.
  void Insert(int slot);
  // While the player chooses a slot, the backpack cannot be tapped. Selecting anything else ends
  // that.
  void ActiveHighlightMode(bool isOn);

  engine::Ref<engine::Object> m_ButtonActionCancel;
  bool m_IsInChooseMode = false;
};

}  // namespace ui
