#pragma once

#include "ui/wardrobe/WornPage.h"

namespace ui {

// The fitting room's page of cards. Twelve slots lie on the body of the class, and the account's
// level opens them one after the other. A card is put in by the button and a tap on one of the
// slots that light up, by a double tap, or by dragging it there.
class VornCard : public WornPage {
 public:
  engine::Callback<const std::string&> OnMessage;  // why a card does not go into a slot

  net::InventoryType InventoryType() const override { return net::InventoryType::Card; }

  void Close() override;
  // A card has gone into a slot. For one that has been taken out, Refresh does.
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
  // The best slot for a card: a free one, else an open one, else any that fits; -1 without any.
  int FindFirstEquipSlot(const net::SlotData& card) const;
  // Asks for the selected card to go into a slot that it fits.
  void Insert(int slot);
  // While the player chooses a slot, the backpack takes no taps. Any new selection ends that.
  void ActiveHighlightMode(bool isOn);

  engine::Ref<engine::Object> m_ButtonActionCancel;
  bool m_IsInChooseMode = false;
};

}  // namespace ui
