/*
 * Colours the label of its object once, on creation, so a Rarity that is set later does not change
 * the colour.
 */
#include "ui/widgets/items/RarityColor.h"

#include "battle/actors/inventory/RarityColors.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(RarityColor, "Zarn.Vorn.Widget.RarityColor");

void RarityColor::OnCreate() {
  GetObject().GetComponent<engine::Label>()->Color = battle::ColorOf(Rarity);
}

}  // namespace ui
