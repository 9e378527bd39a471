#pragma once

#include <cstdint>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace engine {
class Label;
class Toggle;
}  // namespace engine

namespace ui {
class VornInventory;
class VornMaterialInventory;
}  // namespace ui

namespace ui {

// The backpack in a match: the item page and the material page, the money, and how full each page
// is. It updates itself from the inventory. The pages' callbacks report the player's commands.
class VornLayerInventory : public framework::ZarnBaseDialog {
 public:
  engine::Ref<VornInventory> Inventory;
  engine::Ref<VornMaterialInventory> MaterialInventory;
  engine::Callback<> OnDialogHide;  // called only if the screen was open

  void SetSystem(battle::client::OwnInventory& inventory);
  // Shows the screen on its item page.
  void OpenBackpackItem();
  // Also plays the closing sound.
  void CloseBackpack();
  void DialogHide() override;

  bool ShowsMaterials() const;

  FIELDS(BASE(ZarnBaseDialog), Inventory, MaterialInventory, ItemToggle, MaterialToggle, ItemCount,
         MaterialCount, ItemFullMessage, MaterialFullMessage, m_CurrencyText)
  OPERATIONS(&VornLayerInventory::CloseBackpack, &VornLayerInventory::ShowPage)

 private:
  // Shows the page whose tab is on.
  void ShowPage();
  void Redraw();
  void UpdatePlayerCurrency(int32_t money);

  engine::Ref<battle::client::OwnInventory> m_Inventory;
  engine::Ref<engine::Toggle> ItemToggle;
  engine::Ref<engine::Toggle> MaterialToggle;
  engine::Ref<engine::Label> ItemCount;
  engine::Ref<engine::Label> MaterialCount;
  engine::Ref<engine::Label> ItemFullMessage;
  engine::Ref<engine::Label> MaterialFullMessage;
  engine::Ref<engine::Label> m_CurrencyText;
};

}  // namespace ui
