/*
 * A tap on a category opens its tab, closes the others and then acts as a tap on its first part,
 * so both kinds of tap end in OnChosen. m_Current keeps the open tab between taps and supplies the
 * category when a part is tapped, so a category has to be chosen first.
 */
#include "ui/shop/market/TradeCategories.h"

#include "engine/animation/Tween.h"
#include "engine/reflect/Describe.h"
#include "ui/widgets/Elements.h"

namespace ui {

using net::EquipmentSubType;

REGISTER_CLASS(TradeSubCategoryUI, "Zarn.Vorn.Ui.TradeSubCategoryUI");
REGISTER_CLASS(TradeCategoryUI, "Zarn.Vorn.Ui.TradeCategoryUI");
REGISTER_CLASS(TradeCategories, "Zarn.Vorn.Ui.TradeCategories");

EquipmentSubType TradeCategoryUI::FirstSubCategory() const {
  return m_SubCategoryList.empty() ? EquipmentSubType::None
                                   : m_SubCategoryList.front()->m_SubCategory;
}

void TradeCategoryUI::SetUp(bool isOn) {
  SetShown(m_SelectedImage, isOn);
  SetShown(m_SubCategoryPanel, isOn);
  if (!m_Arrow) return;
  // Ends a turn still under way from an earlier tap, so that two turns do not pull the arrow in
  // different directions.
  engine::Tween::StopAll(m_Arrow);
  engine::Tween::TurnLocal(m_Arrow, {0, 0, isOn ? 180.0F : 0}, 0.5F);
}

void TradeCategoryUI::MarkSubCategory(EquipmentSubType subCategory) {
  for (const auto& each : m_SubCategoryList) {
    SetShown(each->m_SelectedImage, each->m_SubCategory == subCategory);
  }
}

void TradeCategories::OnClickCategory(net::TradeCategory category) {
  for (const auto& tab : m_TradeCategoryUIList) {
    const bool isChosen = tab->GetTradeCategory() == category;
    tab->SetUp(isChosen);
    if (isChosen) m_Current = tab;
  }
  OnClickSubCategory(m_Current->FirstSubCategory());
}

void TradeCategories::OnClickSubCategory(EquipmentSubType subCategory) {
  m_Current->MarkSubCategory(subCategory);
  OnChosen(m_Current->GetTradeCategory(), subCategory);
}

}  // namespace ui
