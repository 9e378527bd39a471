#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Image;
class Label;
class Object;
}  // namespace engine
namespace net {
struct UserGachaTicket;
}

namespace ui {

// A button that rolls a machine, with its price.
class TicketUI : public engine::Component {
 public:
  using Offer = engine::Shared<net::UserGachaTicket>;

  Offer Ticket;
  engine::Callback<const Offer&> OnClick;

  // Without an offer, rolling is free, but puts the last prize back.
  void Init(const Offer& offer);
  void Press() { OnClick(Ticket); }

  FIELDS(m_Caption, m_PricePanel, m_PriceText, m_FreeAmountText, m_RollAmountText, m_FreePanel,
         m_CurrencyType)
  OPERATIONS(&TicketUI::Press)

 private:
  void ShowIcon();

  engine::Ref<engine::Label> m_Caption;
  engine::Ref<engine::Object> m_PricePanel;
  engine::Ref<engine::Label> m_PriceText;
  engine::Ref<engine::Label> m_FreeAmountText;
  engine::Ref<engine::Label> m_RollAmountText;
  engine::Ref<engine::Object> m_FreePanel;
  engine::Ref<engine::Image> m_CurrencyType;
};

}  // namespace ui
