#pragma once

#include <cstdint>

#include "engine/core/Callback.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/inventory/HallInventoryRecords.h"
#include "ui/widgets/items/IVornInventory.h"

namespace ui {

// What the material page and the utility page of the hall's inventory share: a tap describes an
// item and takes away its mark as new.
class HallItemPage : public IVornInventory {
 public:
  engine::Callback<int32_t> OnItemSeen;  // with its uid; the owner forgets that it was new

  FIELDS(BASE(IVornInventory))

 protected:
  void OnItemButtonPointerUp(int index) override;
  void ShowItemInfo(int index, bool isEquipment) override;
};

// The player's materials, which are only looked at.
class VornHallInventoryMaterial : public HallItemPage {
 public:
  net::InventoryType InventoryType() const override { return net::InventoryType::Material; }

  FIELDS(BASE(HallItemPage))
};

}  // namespace ui
