#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/player/Currency.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace ui {

class PanelTweener;

// The strip with the player's three balances. It slides aside for large panels.
class VornLayerCurrencyButton : public framework::ZarnBaseDialog {
 public:
  engine::Callback<const std::string&> OnShowMessagePopUp;

  // Other currencies than coins, crystals and tickets are ignored.
  void SetMoney(net::ZarnCurrency currency, int32_t amount);
  void SetAllButtonsInteractable(bool isInteractable);
  void MovePanel(bool moveLeft);
  // In front of a full screen and beside its close button, or back in its place.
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
