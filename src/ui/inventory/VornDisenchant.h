#pragma once

#include <vector>

#include "economy/inventory/HallInventory.h"
#include "ui/widgets/items/IVornInventory.h"

namespace economy {
struct Product;
}

namespace ui {

class CellList;
class ItemDropHandle;

// Lets the player salvage cards or fashion. Items are dragged to the salvage area one by one, and
// the screen shows what they will give. They stay in the inventory until the lobby has accepted.
class VornDisenchant : public IVornInventory {
 public:
  engine::Callback<economy::Items, net::InventoryType> OnSendSalvageRequest;

  net::InventoryType InventoryType() const override { return m_Type; }

  // The type is Card or Fashion. The salvage area is empty at first.
  void OnOpenPanel(net::InventoryType type);
  // Empties the salvage area.
  void SetDefault();
  void SendSalvageRequest();

  void OnCreate() override;

  FIELDS(BASE(IVornInventory), m_InfoCell, m_DragAreaTargetDrop, m_DragAreaInactive,
         m_DragAreaContent, m_Products, m_SingleSalvageValueText, m_SalvageButton)
  OPERATIONS(&VornDisenchant::SendSalvageRequest)

 private:
  struct Chosen {
    Slot Item;
    int32_t Count = 0;
  };

  void OnUpdateInventory(net::InventoryType type);
  int32_t ChosenOf(const net::SlotData& item) const;
  bool IsShown(const net::SlotData& item) const override;
  void FillCell(BridgeUI& cell, int index) override;
  void SelectFirst();
  void OnItemButtonPointerUp(int index) override;
  void OnItemButtonPointerDragUp(int index, engine::Vector2 position) override;
  void ShowItemInfo(int index, bool isEquipment) override;

  void OnDropPointerUp();
  void CancelSalvage(Slot item);
  void UpdateSalvageItemUI();
  void ShowReward();
  std::vector<economy::Product> TotalProducts() const;

  engine::Ref<BridgeUI> m_InfoCell;
  engine::Ref<ItemDropHandle> m_DragAreaTargetDrop;
  engine::Ref<engine::Object> m_DragAreaInactive;  // visible while the area is empty
  engine::Ref<CellList> m_DragAreaContent;
  engine::Ref<CellList> m_Products;
  engine::Ref<engine::Label> m_SingleSalvageValueText;
  engine::Ref<engine::Object> m_SalvageButton;
  net::InventoryType m_Type = net::InventoryType::Fashion;
  std::vector<Chosen> m_SalvageItemList;
};

}  // namespace ui
