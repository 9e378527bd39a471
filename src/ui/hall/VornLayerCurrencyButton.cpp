/*
 * Shows the balances and slides the bar between two positions. MovePanel and StandOverScreen share
 * m_IsShifted, so the latest call decides the position, whichever of the two it came through.
 */
#include "ui/hall/VornLayerCurrencyButton.h"

#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/PanelTweener.h"

namespace ui {

REGISTER_CLASS(VornLayerCurrencyButton, "Zarn.Vorn.Layer.VornLayerCurrencyButton");

void VornLayerCurrencyButton::SetMoney(net::ZarnCurrency currency, int32_t amount) {
  const auto label = currency == net::ZarnCurrency::Coin      ? m_CoinText
                     : currency == net::ZarnCurrency::Crystal ? m_CrytalText
                     : currency == net::ZarnCurrency::Ticket  ? m_TicketText
                                                              : nullptr;
  if (label) label->Text = AmountText(amount);
}

void VornLayerCurrencyButton::SetAllButtonsInteractable(bool isInteractable) {
  for (const auto& button : {m_CoinBtn, m_CrytalBtn, m_TicketBtn}) {
    button->IsInteractable = isInteractable;
  }
}

void VornLayerCurrencyButton::MovePanel(bool moveLeft) {
  // The animation always starts at the opposite end, so a bar that is already in place would jump.
  if (std::exchange(m_IsShifted, moveLeft) == moveLeft) return;
  moveLeft ? m_Panel->ToEndPoint() : m_Panel->ToStartPoint();
}

void VornLayerCurrencyButton::StandOverScreen(bool isOver) {
  using framework::ZarnDialogSort;
  // The sort order is sent on each call, even when the bar is already shifted and MovePanel does
  // nothing.
  m_System->CommandChangeSort(DialogType(), isOver ? ZarnDialogSort::Medium : ZarnDialogSort::Low);
  MovePanel(isOver);
}

void VornLayerCurrencyButton::Open() {
  // While the currency shop is off in the configuration, a press has no effect.
  if (data::GameConfigModel::I().IsCurrencyShopEnabled)
    OnShowMessagePopUp(data::LocalizeSystem::Get("MONEY_IN_SHOP"));
}

}  // namespace ui
