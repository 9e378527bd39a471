#pragma once

#include "engine/reflect/Fields.h"
#include "ui/widgets/items/IVornInventory.h"

namespace ui {

// The material page of the backpack. It only shows the materials, and grows when it is full.
class VornMaterialInventory : public IVornInventory {
 public:
  void OpenBackpack() override;
  // Keeps the order of the slots. Selects the first item if none is selected.
  void UpdateGrid(int slotId = -1, bool ignoreSelectFirstSlot = false) override;
  // Adds usable slots.
  void FillSlot(int amount);

  FIELDS(BASE(IVornInventory))

 private:
  void FillCell(BridgeUI& cell, int index) override;
  void OnItemButtonPointerUp(int index) override;
  void ShowItemInfo(int index, bool isEquipment) override;
};

}  // namespace ui
