#include "economy/inventory/ItemRequests.h"

#include <utility>

#include "battle/actors/Rows.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ShopTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/requests/Requests.h"

namespace economy {

using online::ManagerOf;
using GachaIds = net::Gacha::MessageId;
using UserIds = net::User::MessageId;

ItemRequests::ItemRequests(VornInventoryManager& inventory)
    : m_Inventory(inventory), m_Guard(inventory.OnBusy, inventory.OnError) {
  const auto user = ManagerOf<net::User::Manager>();
  user->SetCallBack(UserIds::SellResponse, this, &ItemRequests::OnSellItemResponse);
  user->SetCallBack(UserIds::UseBoosterResponse, this, &ItemRequests::OnUseBoosterResponse);
  user->SetCallBack(UserIds::UserSalvageResponse, this, &ItemRequests::OnSalvageResponse);
  const auto gacha = ManagerOf<net::Gacha::Manager>();
  gacha->SetCallBack(GachaIds::OpenLootBoxResponse, this, &ItemRequests::OnOpenLootBoxResponse);
  gacha->SetCallBack(GachaIds::UserOpenPackResponse, this, &ItemRequests::OnOpenPackResponse);
}

void ItemRequests::SellItemRequest(SlotRef slot, int32_t amount, net::InventoryType type) {
  net::SellItemRequest request;
  request.UID = slot->UID;
  request.InvetoryType = type;
  request.Amount = amount;
  Send<net::User::Manager>(UserIds::SellRequest, request, slot);
}

void ItemRequests::UseBoosterRequest(SlotRef booster) {
  net::UseBoosterRequest request;
  request.Id = booster->UID;
  request.Amount = 1;
  if (Send<net::User::Manager>(UserIds::UseBoosterRequest, request, booster)) TellOfUse(*booster);
}

void ItemRequests::OpenLootBoxRequest(SlotRef box) {
  net::OpenLootBoxRequest request;
  request.BoxId = box->UID;
  request.Quantity = 1;
  if (Send<net::Gacha::Manager>(GachaIds::OpenLootBoxRequest, request, box)) TellOfUse(*box);
}

void ItemRequests::OpenOpenPackRequest(SlotRef ticket) {
  const auto offer = battle::FindRowWhere<data::GachaponContainerTicket>(
      [&](const auto& row) { return row.ObjectId == ticket->ItemId; });
  if (!offer) return m_Inventory.OnError(data::LocalizeSystem::Get("UPDATE_SOON"));
  ticket->PackID = offer->ContainerId;
  net::UserOpenPackRequest request;
  request.ItemUid = ticket->UID;
  request.TicketId = offer->Id;
  request.PackId = ticket->PackID;
  Send<net::Gacha::Manager>(GachaIds::UserOpenPackRequest, request, ticket);
}

void ItemRequests::SalvageRequest(Items items, net::InventoryType type) {
  net::UserSalvageRequest request;
  request.ListItem = std::move(items);
  request.InventoryType = engine::EnumText(type);
  if (Send<net::User::Manager>(UserIds::UserSalvageRequest, request, nullptr)) m_Salvage = request;
}

void ItemRequests::TellOfUse(const net::SlotData& slot) {
  online::VornGameAnalytics::GameUseItem(engine::EnumText(slot.ItemType), slot.ItemId);
}

template <class Manager>
bool ItemRequests::Send(Id id, const net::ZarnIUdpRakNetMessage& request, const SlotRef& slot) {
  if (!m_Guard.MaySpend()) return false;
  m_Slot = slot;
  m_Guard.BeginChange(id);
  ManagerOf<Manager>()->SendData(id, request, net::LobbyChannel);
  return true;
}

SlotRef ItemRequests::End(Id request) {
  m_Guard.EndChange(request);
  return std::exchange(m_Slot, nullptr);
}

void ItemRequests::OnSellItemResponse(Reply<net::SellItemResponse> response) {
  End(UserIds::SellRequest);
  response->Success ? OnSold(*response) : m_Inventory.OnError(online::ErrorTextOf(*response));
}

void ItemRequests::OnUseBoosterResponse(Reply<net::UseBoosterResponse> response) {
  const SlotRef booster = End(UserIds::UseBoosterRequest);
  response->Success ? OnBoosterUsed(*response, booster) : OnRefused(online::ErrorTextOf(*response));
}

void ItemRequests::OnOpenLootBoxResponse(Reply<net::OpenLootBoxResponse> response) {
  const SlotRef box = End(GachaIds::OpenLootBoxRequest);
  response->Success ? OnLootBoxOpened(*response, box) : OnRefused(online::ErrorTextOf(*response));
}

void ItemRequests::OnOpenPackResponse(Reply<net::UserOpenPackResponse> response) {
  const SlotRef ticket = End(GachaIds::UserOpenPackRequest);
  response->Success ? OnPackOpened(*response, ticket)
                    : m_Inventory.OnError(online::ErrorTextOf(*response));
}

void ItemRequests::OnSalvageResponse(Reply<net::UserSalvageResponse> response) {
  End(UserIds::UserSalvageRequest);
  const net::UserSalvageRequest request = std::exchange(m_Salvage, {});
  response->Success ? OnSalvaged(*response, request)
                    : m_Inventory.OnError(online::ErrorTextOf(*response));
}

}  // namespace economy
