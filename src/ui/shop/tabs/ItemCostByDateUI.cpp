/*
 * Fills one row of a rental price list. SetUp turns an ItemPrice into a duration with its unit,
 * the amount to pay, a sale mark and a currency icon, and marks the row if it is the selected one.
 */
#include "ui/shop/tabs/ItemCostByDateUI.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "ui/shop/ProductPictures.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

constexpr int32_t TIME_ONE_DAY = 24;

}  // namespace

REGISTER_CLASS(ItemCostByDateUI, "Zarn.Vorn.Layer.DovelShop.ItemCostByDateUI");

void ItemCostByDateUI::SetUp(const net::ItemPrice& price, bool isSelected) {
  // Duration counts hours, and a full day already switches the unit: 12 is shown as 12 with HOUR,
  // 24 as 1 and 36 as 1.5 with DAY.
  const bool isInDays = price.Duration >= TIME_ONE_DAY;
  const float duration = float(price.Duration) / float(isInDays ? TIME_ONE_DAY : 1);
  m_DaysText->Text = engine::Format("{0:#,#.##}", duration);
  m_DaysTypeText->Text = data::LocalizeSystem::Get(isInDays ? "DAY" : "HOUR");
  m_CostText->Text = AmountText(economy::PriceToPay(price));
  const bool isSale = price.DiscountPercent > 0;
  SetShown(m_Salepanel, isSale);
  SetShown(m_FullPriceText, isSale);
  m_FullPriceText->Text = engine::Format("<s>{0:n0}</s>", price.Price);
  m_SalePercentText->Text = engine::Format("-{0}%", price.DiscountPercent);
  ShowSprite(m_CurrencyIcon, CurrencySprite(price.CurrencyId));
  m_SelectedItem->SetActive(isSelected);
}

}  // namespace ui
