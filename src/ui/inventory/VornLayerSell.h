#pragma once

#include <string>

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/widgets/rewards/LatestIcon.h"

namespace engine {
class Button;
class InputField;
class Label;
}  // namespace engine
namespace net {
struct BridgeItem;
struct SlotData;
enum class InventoryType : int32_t;
}  // namespace net

namespace ui {

// Asks how many units of a stack to sell, and shows what the player gets for them.
class VornLayerSell : public framework::ZarnBaseDialog {
 public:
  using Slot = engine::Shared<net::SlotData>;

  engine::Callback<Slot, int32_t, net::InventoryType> OnSell;

  // Shows the screen. `onConfirm` is called when the player has confirmed.
  void SetData(Slot slot, net::InventoryType type, engine::Callback<> onConfirm);

  void OnChangeText(const std::string& text);
  void DecreaseAmount() { SetAmount(m_Amount - 1); }
  void IncreaseAmount() { SetAmount(m_Amount + 1); }
  void SetMinAmount() { SetAmount(1); }
  void SetMaxAmount();
  void ConfirmSell();

  FIELDS(BASE(ZarnBaseDialog), m_AmountInputField, m_DecreaseAmountButton, m_IncreaseAmountButton,
         m_MinAmountButton, m_MaxAmountButton, m_ItemIcon, m_CostText, m_ItenNameText,
         m_CurrencyIcon)
  using Self = VornLayerSell;
  OPERATIONS(&Self::OnChangeText, &Self::DecreaseAmount, &Self::IncreaseAmount, &Self::SetMinAmount,
             &Self::SetMaxAmount, &Self::ConfirmSell, &Self::DialogHide)

 private:
  // The amount is limited to what the stack has.
  void SetAmount(int32_t amount);

  engine::Ref<engine::InputField> m_AmountInputField;
  engine::Ref<engine::Button> m_DecreaseAmountButton;
  engine::Ref<engine::Button> m_IncreaseAmountButton;
  engine::Ref<engine::Button> m_MinAmountButton;
  engine::Ref<engine::Button> m_MaxAmountButton;
  engine::Ref<engine::Image> m_ItemIcon;
  engine::Ref<engine::Label> m_CostText;
  engine::Ref<engine::Label> m_ItenNameText;
  engine::Ref<engine::Image> m_CurrencyIcon;
  engine::Callback<> m_OnConfirm;
  Slot m_SlotData;
  engine::Shared<net::BridgeItem> m_ItemData;
  net::InventoryType m_InventoryType = {};
  int32_t m_Amount = 1;
  LatestIcon m_Icon;
};

}  // namespace ui
