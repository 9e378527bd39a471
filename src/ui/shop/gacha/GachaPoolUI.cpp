/*
 * Writes the chance of one rarity and fills the list with its prizes, giving each cell the same
 * selection callback.
 */
#include "ui/shop/gacha/GachaPoolUI.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "ui/shop/gacha/GachaSelected.h"
#include "ui/widgets/CellList.h"

namespace ui {

REGISTER_CLASS(GachaPoolUI, "Zarn.Vorn.Gacha.GachaPoolUI");

void GachaPoolUI::Show(const economy::PrizeGroup& group,
                       const engine::Callback<GachaSelected&>& onSelect) {
  m_Rate->Text = engine::Format("{0} {1:0.##}%", data::LocalizeSystem::Get("RATE"), group.Percent);
  m_PoolContainer->Show<GachaSelected>(group.Prizes, [&](GachaSelected& cell, const auto& prize) {
    // An amount of 0 keeps the amount label hidden, because Reveal shows it only from 1 upwards.
    cell.SetupValue(prize, 0);
    cell.OnSelect = onSelect;
  });
}

}  // namespace ui
