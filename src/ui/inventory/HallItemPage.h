#pragma once

#include "ui/widgets/items/IVornInventory.h"

namespace ui {

// Base of the pages in the hall's inventory. Each page shows one of the player's lists and follows
// its changes. Tapping an item shows its description, and removes its mark as new.
class HallItemPage : public IVornInventory {
 public:
  // Call it whenever the player's items have been loaded.
  void Setup();

  FIELDS(BASE(IVornInventory), m_InfoCell)

 protected:
  struct Pocket {
    Slots Items;
    int UnlockSlot = 0;
    int MaxSlot = 0;
    net::ItemGroupType Group = {};  // determines the list
  };

  virtual Pocket GetPocket() const = 0;
  void OnItemButtonPointerUp(int index) override;
  void ShowItemInfo(int index, bool isEquipment) override;
  // Call it when an item was used. The entry is found by its uid or, if that no longer exists, by
  // its item.
  void UseUp(const net::SlotData& used);

 private:
  void OnUpdateInventory(net::InventoryType type);

  engine::Ref<BridgeUI> m_InfoCell;  // shows the selected item next to its name
};

// The player's materials. They can only be looked at.
class VornHallInventoryMaterial : public HallItemPage {
 public:
  net::InventoryType InventoryType() const override { return net::InventoryType::Material; }

  FIELDS(BASE(HallItemPage))

 private:
  Pocket GetPocket() const override;
};

}  // namespace ui
