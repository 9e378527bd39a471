/*
 * Keeps one page of the backpack current and draws it when the dialog opens or, while it is
 * visible, after a load.
 */
#include "ui/inventory/VornLayerHallInventory.h"

#include "engine/reflect/Describe.h"
#include "ui/inventory/VornHallInventoryUtility.h"
#include "ui/inventory/VornLootBox.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(VornLayerHallInventory, "Zarn.Vorn.Layer.VornLayerHallInventory");

void VornLayerHallInventory::LoadUserData() {
  for (const auto& page : m_Tabs) page->Setup();
  if (IsVisible() && m_CurrentTab) m_CurrentTab->UpdateInventory();
}

void VornLayerHallInventory::DialogShow() {
  ZarnBaseDialog::DialogShow();
  // The first opening has no current page and takes tab 0. Later ones return to the last page.
  m_CurrentTab ? m_CurrentTab->OpenBackpack() : OnClickTabBar(0);
}

void VornLayerHallInventory::OnClickTabBar(int index) {
  const auto page = ElementAt(m_Tabs, index);
  if (!page || page == m_CurrentTab) return;
  if (m_CurrentTab) m_CurrentTab->Active(false);
  m_CurrentTab = page;
  page->Active(true);
  page->OpenBackpack();
}

}  // namespace ui
