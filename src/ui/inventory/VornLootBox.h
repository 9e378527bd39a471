#pragma once

#include "engine/core/Callback.h"
#include "ui/inventory/HallItemPage.h"

namespace ui {

// The page of the hall's inventory that holds boxes, and tickets for packs and machines.
class VornLootBox : public HallItemPage {
 public:
  engine::Callback<Slot> m_OnOpenLootbox;
  engine::Callback<Slot> m_OnOpenPack;  // with the ticket

  net::InventoryType InventoryType() const override { return net::InventoryType::LootBox; }

  void OnUseItemPointerUp() override;
  // One of the entry has been opened. The next one stays selected, or else the first of all.
  void UpdateLootBoxInventory(const net::SlotData& opened);

  FIELDS(BASE(HallItemPage))

 private:
  Pocket GetPocket() const override;
};

}  // namespace ui
