#pragma once

#include <vector>

#include "framework/layers/ZarnBaseDialog.h"

namespace ui {

class HallItemPage;
class VornHallInventoryMaterial;
class VornHallInventoryUtility;
class VornLootBox;

// The backpack of the hall: what players own and do not wear, one kind to a page.
class VornLayerHallInventory : public framework::ZarnBaseDialog {
 public:
  VornLootBox& LootBox() const { return *m_LootBox; }
  VornHallInventoryMaterial& Material() const { return *m_Material; }
  VornHallInventoryUtility& Utility() const { return *m_Utility; }

  // After the belongings have been loaded, and again whenever they are loaded anew.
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
