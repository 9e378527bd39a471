/*
 * Fills one cell of the season pass offers, and keeps the id and the callback that Buy needs
 * later.
 */
#include "ui/progression/pass/SchoolPassEnhancementUI.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(SchoolPassEnhancementUI, "Zarn.Vorn.Ui.SchoolPassEnhancementUI");

void SchoolPassEnhancementUI::SetOffer(int32_t id, const std::string& name,
                                       const std::string& description, int32_t price,
                                       int32_t currencyId, const engine::Callback<int32_t>& onBuy) {
  // Id and callback are replaced together, so a cell that is filled again for another row reports
  // the new row to the new receiver.
  m_SelectionId = id;
  m_OnBuy = onBuy;
  m_NameText->Text = name;
  m_DescriptionText->Text = description;
  m_PriceText->Text = AmountText(price);
  ShowSprite(m_CurrencyIcon, battle::ItemPictures::GetCurrencySprite(currencyId));
}

}  // namespace ui
