/*
 * Leads the player through buying from one market offer in two steps, first the amount and then
 * the confirmation. SetDetail stores the offer and opens the view on the first step. A new amount
 * or a new coin balance leads to ShowSum, which works out the total and decides whether the
 * confirm button can be pressed. The purchase leaves the view through OnBuyFromPost, and only by
 * way of the economy guard.
 */
#include "ui/shop/market/VornMarketplaceBuyFromTradePost.h"

#include "economy/AccountGuard.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/items/AmountPicker.h"
#include "ui/widgets/items/ItemPicture.h"

namespace ui {

REGISTER_CLASS(VornMarketplaceBuyFromTradePost,
               "Zarn.Vorn.Marketplace.VornMarketplaceBuyFromTradePost");

void VornMarketplaceBuyFromTradePost::OnCreate() {
  // ShowSum reads m_PostData, so the picker may only report changes after SetDetail has stored an
  // offer.
  m_Amount->OnChanged = [this](int32_t) { ShowSum(); };
}

void VornMarketplaceBuyFromTradePost::SetDetail(const engine::Shared<net::PostData>& post,
                                                const TradeItem& item) {
  GetObject().SetActive(true);
  // Stored before the picker is set up, because a change reported by the picker makes ShowSum read
  // the price from here.
  m_PostData = post;
  m_Picture->Show(item);
  m_ItemNameText->Text = item->Name;
  m_PriceText->Text = AmountText(post->Price);
  m_Amount->SetUp(post->Quantity);
  ShowConfirmation(false);
}

void VornMarketplaceBuyFromTradePost::GetCurrency(int32_t coins) {
  m_UserCurrency = coins;
  m_ConfirmUserCoinText->Text = AmountText(coins);
  // The balance can arrive before an offer has been chosen. It is then only kept, and the next
  // ShowSum uses it.
  if (m_PostData) ShowSum();
}

void VornMarketplaceBuyFromTradePost::OnClickConfirm() {
  // The id and the amount are read when the guard runs this, not when it is created. The view
  // closes only if Pays returns true, otherwise the confirmation stays open.
  const auto buy = [this] { OnBuyFromPost(m_PostData->PostId, m_Amount->Amount()); };
  if (economy::Certainty::Current().Pays(buy)) OnClickCancel();
}

void VornMarketplaceBuyFromTradePost::OnClickCancel() {
  GetObject().SetActive(false);
}

void VornMarketplaceBuyFromTradePost::ShowConfirmation(bool isShown) {
  m_BuyDetailPanel->SetActive(!isShown);
  m_ConfirmPanel->SetActive(isShown);
}

void VornMarketplaceBuyFromTradePost::ShowSum() {
  // Widened before multiplying, since 50,000 coins times 50,000 pieces is 2,500,000,000 and does
  // not fit into 32 bits.
  const int64_t total = int64_t(m_PostData->Price) * m_Amount->Amount();
  m_TotalPriceText->Text = AmountText(total);
  m_ConfirmItemAmountText->Text = CountText(m_Amount->Amount());
  // An exact balance is enough: 300 coins pay for 3 pieces at 100 each.
  m_ConfirmButton->IsInteractable = m_UserCurrency >= total;
}

}  // namespace ui
