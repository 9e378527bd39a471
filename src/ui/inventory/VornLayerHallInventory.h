#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

class HallItemPage;
class VornHallInventoryMaterial;
class VornHallInventoryUtility;
class VornLootBox;

// The backpack in the hall. It shows the items that players own but do not wear, with a page for
// each kind.
class VornLayerHallInventory : public framework::ZarnBaseDialog {
 public:
  VornLootBox& LootBox() const { return *m_LootBox; }
  VornHallInventoryMaterial& Material() const { return *m_Material; }
  VornHallInventoryUtility& Utility() const { return *m_Utility; }

  // Call it whenever the player's items have been loaded.
  void LoadUserData();
  void DialogShow() override;
  void OnClickTabBar(int index);

  FIELDS(BASE(ZarnBaseDialog), m_LootBox, m_Material, m_Utility, m_Tabs)
  OPERATIONS(&VornLayerHallInventory::OnClickTabBar, &VornLayerHallInventory::DialogHide)

 private:
  engine::Ref<VornLootBox> m_LootBox;
  engine::Ref<VornHallInventoryMaterial> m_Material;
  engine::Ref<VornHallInventoryUtility> m_Utility;
  std::vector<engine::Ref<HallItemPage>> m_Tabs;
  engine::Ref<HallItemPage> m_CurrentTab;
};

}  // namespace ui
