/*
 * Builds the requests that use up the player's items, and turns each answer into an event. All of
 * them pass through Send, which gives the request to the guard and keeps the slot or request
 * concerned until the answer comes. The lists of the inventory are not touched here.
 */
#include "economy/inventory/ItemRequests.h"

#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ShopTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/requests/Requests.h"

namespace economy {

using GachaIds = net::Gacha::MessageId;
using UserIds = net::User::MessageId;

ItemRequests::ItemRequests(VornInventoryManager& inventory)
    : m_Inventory(inventory), m_Guard(inventory.OnBusy, inventory.OnError) {}

void ItemRequests::SellItemRequest(SlotRef slot, int32_t amount, net::InventoryType type) {
  net::SellItemRequest request;
  request.UID = slot->UID;
  request.InvetoryType = type;
  request.Amount = amount;
  // No subject is passed, so a handler of OnSold learns about the sale from the response alone.
  Send<net::User::Manager>(UserIds::SellRequest, request, OnSold, m_Inventory.OnError);
}

void ItemRequests::UseBoosterRequest(SlotRef booster) {
  net::UseBoosterRequest request;
  request.Id = booster->UID;
  request.Amount = 1;
  const bool isSent = Send<net::User::Manager>(UserIds::UseBoosterRequest, request, OnBoosterUsed,
                                               OnRefused, booster);
  // Counted when the request goes out, not when it is accepted, so a use that the lobby then
  // refuses is counted too. An ignored request is not.
  if (isSent) TellOfUse(*booster);
}

void ItemRequests::OpenLootBoxRequest(SlotRef box) {
  net::OpenLootBoxRequest request;
  request.BoxId = box->UID;
  request.Quantity = 1;
  const bool isSent = Send<net::Gacha::Manager>(GachaIds::OpenLootBoxRequest, request,
                                                OnLootBoxOpened, OnRefused, box);
  if (isSent) TellOfUse(*box);
}

void ItemRequests::OpenOpenPackRequest(SlotRef ticket) {
  const auto offer = data::FindRowWhere<data::GachaponContainerTicket>(
      [&](const auto& row) { return row.ObjectId == ticket->ItemId; });
  // Without an offer for the ticket's item there is no pack to ask for, so only the message is
  // raised and nothing is sent.
  if (!offer) return m_Inventory.OnError(data::LocalizeSystem::Get("UPDATE_SOON"));
  // Written to the shared slot before sending, so that the handler of OnPackOpened receives a
  // ticket that knows its pack. The value stays after a refusal.
  ticket->PackID = offer->ContainerId;
  net::UserOpenPackRequest request;
  request.ItemUid = ticket->UID;
  request.TicketId = offer->Id;
  request.PackId = ticket->PackID;
  Send<net::Gacha::Manager>(GachaIds::UserOpenPackRequest, request, OnPackOpened,
                            m_Inventory.OnError, ticket);
}

void ItemRequests::SalvageRequest(Items items, net::InventoryType type) {
  net::UserSalvageRequest request;
  request.ListItem = std::move(items);
  request.InventoryType = engine::EnumText(type);
  // The request is its own subject: the response is handed on together with the list of items that
  // it answers.
  Send<net::User::Manager>(UserIds::UserSalvageRequest, request, OnSalvaged, m_Inventory.OnError,
                           request);
}

void ItemRequests::TellOfUse(const net::SlotData& slot) {
  online::VornGameAnalytics::GameUseItem(engine::EnumText(slot.ItemType), slot.ItemId);
}

template <class Manager, class Response, class... Subject>
bool ItemRequests::Send(Id id, const net::ZarnIUdpRakNetMessage& request,
                        const engine::Event<const Response&, const Subject&...>& onAccepted,
                        const engine::Event<const std::string&>& onRefused,
                        const std::type_identity_t<Subject>&... subject) {
  // The events are captured by reference and must outlive the wait. The subjects are copied, which
  // keeps a slot alive even if the inventory drops it before the answer. The result is false if
  // the guard does not take the request.
  return m_Guard.Spend<Manager, Response>(
      id, request, [&onAccepted, &onRefused, subject...](const auto& response) {
        response->Success ? onAccepted(*response, subject...)
                          : onRefused(online::ErrorTextOf(*response));
      });
}

}  // namespace economy
