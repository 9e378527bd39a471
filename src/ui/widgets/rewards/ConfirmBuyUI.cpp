/*
 * Fills the question and turns its two buttons into one answer. Init only writes labels and icons,
 * while OnCreate connects the buttons, so Init can be repeated for another product without
 * connecting them again.
 */
#include "ui/widgets/rewards/ConfirmBuyUI.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(ConfirmBuyUI, "Zarn.Vorn.Ui.ConfirmBuyUI");

void ConfirmBuyUI::Init(const std::string& title, const std::string& currencyName,
                        const engine::Shared<engine::Sprite>& currencyIcon, int32_t itemPrice,
                        int32_t userCurrencyAmount) {
  m_ItemTitle->Text = title;
  m_ItemPrice->Text = AmountText(itemPrice);
  m_UserCurrency->Text = data::LocalizeSystem::Get("YOUR") + " " + currencyName;
  m_UserCurrencyAmount->Text = AmountText(userCurrencyAmount);
  // Price and balance are in the same currency, so both get the same icon.
  ShowSprite(m_CurrencyIcon, currencyIcon);
  ShowSprite(m_UserCurrencyIcon, currencyIcon);
}

void ConfirmBuyUI::OnCreate() {
  m_ConfirmButton->OnClick.Add(this, &ConfirmBuyUI::OnConfirmPointerUp);
  m_CancelButton->OnClick.Add(this, &ConfirmBuyUI::OnCancelPointerUp);
}

}  // namespace ui
