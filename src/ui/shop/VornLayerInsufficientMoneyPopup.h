#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/shop/IVornShop.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace ui {

class ConfirmBuyUI;

// Shows how much money is missing, and offers packages that contain this currency. It opens when
// the lobby's products have arrived, and closes when the player has enough.
class VornLayerInsufficientMoneyPopup : public framework::ZarnBaseDialog {
 public:
  using Product = economy::ProductRef;

  engine::Callback<> OnOpenShopRequest;  // the owner must call SetupShop afterwards
  // The owner must call OnPurchasedCompleted or OnPurchasedIncompleted afterwards.
  engine::Callback<const Product&> OnPurchase;
  engine::Callback<> OnGoToShop;

  void Init(const economy::Wallet& money);
  void Show(int32_t targetPrice, net::ZarnCurrency currency);
  void SetupShop(const net::DovelShopResponse& response);
  void OnPurchasedCompleted();
  void OnPurchasedIncompleted();

  void GoToShop() { OnGoToShop(); }
  void Close() { DialogHide(); }

  void DialogShow() override;

  FIELDS(BASE(ZarnBaseDialog), m_Title, m_InsuffAmount, m_InsuffCurrency, m_ButtonGoToShop, m_Data,
         m_ConfirmBuyUI)
  using Self = VornLayerInsufficientMoneyPopup;
  OPERATIONS(&Self::GoToShop, &Self::Close)

 private:
  void UpdateInsufficient();
  int32_t Missing() const;
  void OnConfirm(bool isYes);

  engine::Ref<engine::Label> m_Title;
  engine::Ref<engine::Label> m_InsuffAmount;
  engine::Ref<engine::Image> m_InsuffCurrency;
  engine::Ref<engine::Button> m_ButtonGoToShop;
  engine::Ref<IVornShop> m_Data;
  engine::Ref<ConfirmBuyUI> m_ConfirmBuyUI;

  const economy::Wallet* m_Money = nullptr;
  net::ZarnCurrency m_InsufficientCurrency = {};
  int32_t m_TargetPrice = 0;
};

}  // namespace ui
