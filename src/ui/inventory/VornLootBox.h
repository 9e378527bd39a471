#pragma once

#include "engine/core/Callback.h"
#include "ui/inventory/HallItemPage.h"

namespace ui {

// The page of the hall's inventory that holds boxes, and tickets for packs and machines.
class VornLootBox : public HallItemPage {
 public:
  engine::Callback<Slot> m_OnOpenLootbox;
  engine::Callback<Slot> m_OnOpenPack;  // gets the ticket

  net::InventoryType InventoryType() const override { return net::InventoryType::LootBox; }

  void OnUseItemPointerUp() override;
  // Call it when one unit of the entry was opened. The next entry is selected or, if there is none,
  // the first.
  void UpdateLootBoxInventory(const net::SlotData& opened);

  FIELDS(BASE(HallItemPage))

 private:
  Pocket GetPocket() const override;
};

}  // namespace ui
