/*
 * Declares the view for buying from another player's offer. The owner passes in the offer with
 * SetDetail and the balance with GetCurrency, in either order, and receives the purchase through
 * OnBuyFromPost. The panels, labels and button are references listed in FIELDS, while the offer
 * and the balance are plain state behind them.
 */
#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "ui/shop/market/TradeFacts.h"

namespace engine {
class Button;
}

namespace ui {

class AmountPicker;
class ItemPicture;

// Lets the player buy from an offer: first choose the amount, then confirm the price.
class VornMarketplaceBuyFromTradePost : public engine::Component {
 public:
  // Gets the offer's id and the chosen amount.
  engine::Callback<const std::string&, int32_t> OnBuyFromPost;

  // Opens the view.
  void SetDetail(const engine::Shared<net::PostData>& post, const TradeItem& item);
  // Takes the player's balance rather than returning it, and updates the total if an offer is
  // present.
  void GetCurrency(int32_t coins);

  void OnClickBuy() { ShowConfirmation(true); }
  void OnClickConfirm();
  void OnClickCancel();

  void OnCreate() override;

  FIELDS(m_Picture, m_ItemNameText, m_PriceText, m_TotalPriceText, m_Amount, m_BuyDetailPanel,
         m_ConfirmPanel, m_ConfirmItemAmountText, m_ConfirmUserCoinText, m_ConfirmButton)
  using Self = VornMarketplaceBuyFromTradePost;
  OPERATIONS(&Self::OnClickBuy, &Self::OnClickConfirm, &Self::OnClickCancel)

 private:
  void ShowConfirmation(bool isShown);
  void ShowSum();

  engine::Ref<ItemPicture> m_Picture;
  engine::Ref<engine::Label> m_ItemNameText;
  engine::Ref<engine::Label> m_PriceText;
  engine::Ref<engine::Label> m_TotalPriceText;
  engine::Ref<AmountPicker> m_Amount;
  engine::Ref<engine::Object> m_BuyDetailPanel;
  engine::Ref<engine::Object> m_ConfirmPanel;
  engine::Ref<engine::Label> m_ConfirmItemAmountText;
  engine::Ref<engine::Label> m_ConfirmUserCoinText;
  engine::Ref<engine::Button> m_ConfirmButton;

  // Null until the first SetDetail. It is kept when the view is hidden, so a later balance still
  // finds a price.
  engine::Shared<net::PostData> m_PostData;
  // Until GetCurrency is called this is 0, so a total above 0 keeps the confirm button disabled.
  int32_t m_UserCurrency = 0;
};

}  // namespace ui
