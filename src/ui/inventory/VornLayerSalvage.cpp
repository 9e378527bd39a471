/*
 * Opens the workshop for one kind of item: the type decides the title and the inventory to salvage
 * from, and any type other than Card is treated as fashion.
 */
#include "ui/inventory/VornLayerSalvage.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "ui/inventory/VornDisenchant.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(VornLayerSalvage, "Zarn.Vorn.Layer.VornLayerSalvage");

void VornLayerSalvage::OpenWindow(SalvageType type) {
  const bool isCard = type == SalvageType::Card;
  SetText(m_Title, data::LocalizeSystem::Get(isCard ? "MENU_ARCANA" : "MENU_FORGE"));
  DialogShow();
  m_Disenchant->OnOpenPanel(isCard ? net::InventoryType::Card : net::InventoryType::Fashion);
}

}  // namespace ui
