/*
 * Declares a dialog that answers through a single callback. The owner sets OnConfirm, calls Init
 * with the texts and amounts, and then waits for the click on one of the buttons.
 */
#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Button;
class Image;
class Label;
class Sprite;
}  // namespace engine

namespace ui {

// Asks whether to buy a product, and shows its price and the player's balance. The owner must hide
// it.
class ConfirmBuyUI : public engine::Component {
 public:
  // Gets true from the confirm button and false from the cancel button. The dialog itself buys
  // nothing and stays as it is after either answer.
  engine::Callback<bool> OnConfirm;

  void Init(const std::string& title, const std::string& currencyName,
            const engine::Shared<engine::Sprite>& currencyIcon, int32_t itemPrice,
            int32_t userCurrencyAmount);
  void OnConfirmPointerUp() { OnConfirm(true); }
  void OnCancelPointerUp() { OnConfirm(false); }

  void OnCreate() override;

  FIELDS(m_ItemTitle, m_ItemPrice, m_CurrencyIcon, m_UserCurrency, m_UserCurrencyAmount,
         m_UserCurrencyIcon, m_ConfirmButton, m_CancelButton)

 private:
  engine::Ref<engine::Label> m_ItemTitle;
  engine::Ref<engine::Label> m_ItemPrice;
  engine::Ref<engine::Image> m_CurrencyIcon;
  engine::Ref<engine::Label> m_UserCurrency;
  engine::Ref<engine::Label> m_UserCurrencyAmount;
  engine::Ref<engine::Image> m_UserCurrencyIcon;
  engine::Ref<engine::Button> m_ConfirmButton;
  engine::Ref<engine::Button> m_CancelButton;
};

}  // namespace ui
