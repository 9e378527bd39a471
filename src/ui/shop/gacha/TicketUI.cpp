/*
 * Sets up a roll button for an offer, or for a free roll without one. Init keeps the offer in
 * Ticket, which Press later passes to OnClick and ShowIcon uses to recognise outdated pictures.
 */
#include "ui/shop/gacha/TicketUI.h"

#include "battle/actors/inventory/ItemPictures.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/gacha/CapsuleTickets.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

using data::LocalizeSystem;
using engine::Format;

REGISTER_CLASS(TicketUI, "Zarn.Vorn.Gacha.TicketUI");

void TicketUI::Init(const Offer& offer) {
  SetShown(m_PricePanel, bool(offer));
  SetText(m_Caption, LocalizeSystem::Get(offer ? "GACHA_AGAIN" : "GACHA_EXCHANGE"));
  // Must be set before ShowIcon, which reads it and compares it again when the picture arrives.
  Ticket = offer;
  if (!offer) return SetShown(m_FreePanel, false);
  ShowIcon();
  m_PriceText->Text = AmountText(economy::PriceToPay(*offer));
  SetText(m_RollAmountText, Format("{0} {1}", LocalizeSystem::Get("BUY"), offer->RollAmount));
  SetText(m_FreeAmountText, Format(LocalizeSystem::Get("GACHA_TICKET_UI_FREE"), offer->FreeAmount));
  SetShown(m_FreePanel, offer->FreeAmount > 0);
}

void TicketUI::ShowIcon() {
  battle::ItemPictures::GetTicketSprite(
      Ticket->TicketType(), Ticket->CurrencyId(),
      [self = engine::Ref(this), offer = Ticket](const auto& sprite) {
        // By then the button may be gone or have another offer; the picture is dropped, as it
        // could show the wrong currency.
        if (self && self->Ticket == offer) ShowSprite(self->m_CurrencyType, sprite);
      });
}

}  // namespace ui
