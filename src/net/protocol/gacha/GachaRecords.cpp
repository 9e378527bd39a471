/*
 * Registers the records for rolls, loot boxes, packs and rerolls, and turns the currency type of a
 * ticket from text into an enum value.
 */
#include "net/protocol/gacha/GachaRecords.h"

#include <stdexcept>

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserGachaRequest);
REGISTER_RECORD(UserGachaTicket);
REGISTER_RECORD(UserGacha);
REGISTER_RECORD(UserGetGachaResponse);
REGISTER_RECORD(GachaRollRequest);
REGISTER_RECORD(GachaRollResponse);
REGISTER_RECORD(OpenLootBoxRequest);
REGISTER_RECORD(OpenLootBoxResponse);
REGISTER_RECORD(UserOpenPackRequest);
REGISTER_RECORD(UserOpenPackResponse);
REGISTER_RECORD(UserOpenRerollGachaRequest);
REGISTER_RECORD(UserOpenRerollGachaResponse);
REGISTER_RECORD(UserConfirmRerollGachaRequest);
REGISTER_RECORD(UserConfirmRerollGachaResponse);
REGISTER_RECORD(GachaInformationRequest);
REGISTER_RECORD(GachaInformationResponse);

TicketType UserGachaTicket::TicketType() const {
  // The text "Item" gives TicketType::Item. The net:: is needed because inside this struct the
  // plain name means the method. Callers must expect the exception, since the text may come from a
  // message.
  const auto type = engine::ParseEnum<net::TicketType>(CurrencyType, false);
  if (!type) throw std::invalid_argument("there are no tickets of kind " + CurrencyType);
  return *type;
}

}  // namespace net
