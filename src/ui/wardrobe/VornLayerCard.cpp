/*
 * Lets the player choose a class and shows the card page for it. Init builds the Wardrobe that the
 * page works with, and until then DialogShow opens no page. DialogShow and the toggles store the
 * class in that Wardrobe before the page is opened or refreshed.
 */
#include "ui/wardrobe/VornLayerCard.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"
#include "ui/wardrobe/UniformClassMenu.h"
#include "ui/wardrobe/VornCard.h"

namespace ui {

REGISTER_CLASS(VornLayerCard, "Zarn.Vorn.Layer.VornLayerCard");

void VornLayerCard::Init(economy::HallInventory& owned, economy::ClassLooks& looks) {
  m_Wardrobe.emplace(Wardrobe{owned, looks});
  m_Card->Init(*m_Wardrobe);
  for (const auto& menu : m_ClassMenus) menu->SetDisplay();
}

void VornLayerCard::DialogShow() {
  ZarnBaseDialog::DialogShow();
  if (!m_Wardrobe) return;
  m_Wardrobe->ClassId = LoadoutClass();
  for (const auto& menu : m_ClassMenus) {
    if (menu->ClassId == m_Wardrobe->ClassId) menu->Toggle->SetSilently(true);
  }
  m_Card->Open();
}

void VornLayerCard::DialogHide() {
  if (IsVisible()) m_Card->Close();
  ZarnBaseDialog::DialogHide();
}

// A toggle also calls this when it is switched off.
void VornLayerCard::OnClassMenuToggle(int32_t classId) {
  for (const auto& menu : m_ClassMenus) {
    // In a change from class 1 to class 2, a call for 1 finds its toggle off and is skipped.
    if (menu->ClassId != classId || !menu->Toggle->IsOn()) continue;
    m_Wardrobe->ClassId = classId;
    m_Card->Refresh();
    m_Card->SelectFirst();
  }
}

}  // namespace ui
