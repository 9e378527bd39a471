#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/player/Currency.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

class PanelTweener;

// Shows the player's three balances. It moves aside for large panels.
class VornLayerCurrencyButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<const std::string&> OnShowMessagePopUp;

  // Ignores currencies other than coins, crystals and tickets.
  void SetMoney(net::ZarnCurrency currency, int32_t amount);
  void SetAllButtonsInteractable(bool isInteractable);
  void MovePanel(bool moveLeft);
  // Places it in front of a full screen, next to the close button, or back in its normal place.
  void StandOverScreen(bool isOver);
  void Open();

  FIELDS(BASE(ZarnBaseDialog), m_CrytalBtn, m_TicketBtn, m_CoinBtn, m_CrytalText, m_TicketText,
         m_CoinText, m_Panel)
  OPERATIONS(&VornLayerCurrencyButton::Open)

 private:
  engine::Ref<engine::Button> m_CrytalBtn;
  engine::Ref<engine::Button> m_TicketBtn;
  engine::Ref<engine::Button> m_CoinBtn;
  engine::Ref<engine::Label> m_CrytalText;
  engine::Ref<engine::Label> m_TicketText;
  engine::Ref<engine::Label> m_CoinText;
  engine::Ref<PanelTweener> m_Panel;
  bool m_IsShifted = false;
};

}  // namespace ui
