#pragma once

#include "ui/widgets/items/IVornInventory.h"

namespace ui {

// What the pages of the hall's inventory share. Each shows one of the lists of the player's
// belongings and follows its changes. A tap describes an item and takes away its mark as new.
class HallItemPage : public IVornInventory {
 public:
  // After the belongings have been loaded, and again whenever they are loaded anew.
  void Setup();

  FIELDS(BASE(IVornInventory), m_InfoCell)

 protected:
  struct Pocket {
    Slots Items;
    int UnlockSlot = 0;
    int MaxSlot = 0;
    net::ItemGroupType Group = {};  // names the list
  };

  virtual Pocket GetPocket() const = 0;
  void OnItemButtonPointerUp(int index) override;
  void ShowItemInfo(int index, bool isEquipment) override;
  // One of these has been used. The entry is found by its uid, and by its item where that is gone.
  void UseUp(const net::SlotData& used);

 private:
  void OnUpdateInventory(net::InventoryType type);

  engine::Ref<BridgeUI> m_InfoCell;  // shows the selected item beside its name
};

// The player's materials, which are only looked at.
class VornHallInventoryMaterial : public HallItemPage {
 public:
  net::InventoryType InventoryType() const override { return net::InventoryType::Material; }

  FIELDS(BASE(HallItemPage))

 private:
  Pocket GetPocket() const override;
};

}  // namespace ui
