/*
 * Tells the player how much of a currency is missing and offers packages that contain it. Show
 * only stores the price and currency and sends the request; SetupShop then fills the texts and the
 * product list and opens the popup. Choosing a product brings up the confirmation, and a yes
 * passes the selection to OnPurchase. Init has to run first, because Missing reads the balance
 * through m_Money.
 */
#include "ui/shop/VornLayerInsufficientMoneyPopup.h"

#include <algorithm>

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/shop/ProductPictures.h"
#include "ui/shop/VornLayerDovelShop.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/rewards/ConfirmBuyUI.h"

namespace ui {

REGISTER_CLASS(VornLayerInsufficientMoneyPopup,
               "Zarn.Vorn.Layer.InsufficientMoney.VornLayerInsufficientMoneyPopup");

void VornLayerInsufficientMoneyPopup::Init(const economy::Wallet& money) {
  // Only the address is kept, so the wallet must outlive the popup. In return, Missing works with
  // the current balance at each call.
  m_Money = &money;
  m_Data->Init(money);
  m_Data->OnAction = [this](ShopAction, const Product& product) {
    SetupConfirmBuy(*m_ConfirmBuyUI, *product, *m_Money);
  };
  m_ConfirmBuyUI->OnConfirm = {this, &VornLayerInsufficientMoneyPopup::OnConfirm};
  SetShown(m_ButtonGoToShop, data::GameConfigModel::I().IsCurrencyShopEnabled);
}

void VornLayerInsufficientMoneyPopup::Show(int32_t targetPrice, net::ZarnCurrency currency) {
  // With the ticket shop switched off, nothing is stored or requested, so the popup doesn't open
  // for tickets.
  if (currency == net::ZarnCurrency::Ticket && !data::GameConfigModel::I().EnableShopTicket) return;
  m_InsufficientCurrency = currency;
  m_TargetPrice = targetPrice;
  OnOpenShopRequest();
}

void VornLayerInsufficientMoneyPopup::SetupShop(const net::DovelShopResponse& response) {
  m_ConfirmBuyUI->GetObject().SetActive(false);
  m_Title->Text = CurrencyName(m_InsufficientCurrency);
  ShowSprite(m_InsuffCurrency, CurrencySprite(m_InsufficientCurrency));
  UpdateInsufficient();
  m_Data->Setup(economy::ListPackagesWith(m_InsufficientCurrency, response.ItemList));
  DialogShow();
  m_Data->Reposition();
}

void VornLayerInsufficientMoneyPopup::OnPurchasedCompleted() {
  m_ConfirmBuyUI->GetObject().SetActive(false);
  m_Data->Completed();
  // The wallet must already hold the bought currency here. If 200 were missing and the package
  // brought 50, the popup stays open and shows 150.
  if (Missing() == 0) return DialogHide();
  UpdateInsufficient();
}

void VornLayerInsufficientMoneyPopup::OnPurchasedIncompleted() {
  m_ConfirmBuyUI->GetObject().SetActive(false);
  m_Data->Incompleted();
}

void VornLayerInsufficientMoneyPopup::DialogShow() {
  // Brings the popup in front of the screen on which the player wanted to buy.
  m_System->CommandChangeSort(DialogType(), DialogSort());
  ZarnBaseDialog::DialogShow();
}

void VornLayerInsufficientMoneyPopup::UpdateInsufficient() {
  m_InsuffAmount->Text = AmountText(Missing());
}

int32_t VornLayerInsufficientMoneyPopup::Missing() const {
  // A balance above the price counts as nothing missing: a price of 500 and a balance of 620 give
  // max(0, -120) = 0.
  return std::max(0, m_TargetPrice - m_Money->AmountOf(m_InsufficientCurrency));
}

void VornLayerInsufficientMoneyPopup::OnConfirm(bool isYes) {
  if (isYes && m_Data->CurrentSelected()) {
    // The confirmation stays visible after a yes. OnPurchasedCompleted or OnPurchasedIncompleted
    // hides it once the result is known.
    OnPurchase(m_Data->CurrentSelected());
  } else {
    m_ConfirmBuyUI->GetObject().SetActive(false);
  }
}

}  // namespace ui
