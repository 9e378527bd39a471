/*
 * Sends shop requests to the lobby and turns the replies into events for the page that asked.
 * Requests that cost something go through the guard's Spend, with one handler for the reply and
 * one for an answer that does not come in time; opening the shop is a plain send with the guard's
 * Begin and End around the wait. Analytics are told as soon as the guard has taken a request, not
 * when the lobby accepts it.
 */
#include "economy/shop/VornDovelShopManager.h"

#include "data/tables/ItemTables.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/requests/Requests.h"

namespace economy {

using online::ManagerOf;
using online::VornGameAnalytics;
using ShopIds = net::DovelShop::MessageId;
using UserIds = net::User::MessageId;

VornDovelShopManager::VornDovelShopManager() {
  ManagerOf<net::DovelShop::Manager>()->SetCallBack(ShopIds::DovelShopResponse, this,
                                                    &VornDovelShopManager::OnOpenShopResponse);
}

void VornDovelShopManager::OpenShopRequest(ZarnShopPage page) {
  // The page is not part of the request, so it is kept here until OnOpenShopResponse passes it on.
  m_OpeningPage = page;
  ManagerOf<net::DovelShop::Manager>()->SendData(ShopIds::DovelShopRequest, net::DovelShopRequest(),
                                                 net::LobbyChannel);
  m_Guard.Begin(ShopIds::DovelShopRequest);
}

void VornDovelShopManager::PurchaseItem(const BaseShopItem& product, ZarnShopPage page) {
  if (!RequestPurchase(product, page)) return;
  VornGameAnalytics::GameBuyItem(engine::EnumText(product.MetadaType), product.ItemId, 1);
}

void VornDovelShopManager::RentalItem(const BaseShopItem& product, ZarnShopPage page) {
  if (!RequestPurchase(product, page)) return;
  VornGameAnalytics::GameRentItem(product.ItemId, product.ItemPrice->Duration);
}

bool VornDovelShopManager::PurchasePack(const BaseShopItem& pack, ZarnShopPage page) {
  net::PurchasePackRequest request;
  request.PackId = pack.ItemId;
  request.IsKeepInInventory = pack.IsKeepInInventory;
  // A pack is paid with a ticket, so `TicketItem` must be set, while `ItemPrice` is not read on
  // this path.
  request.TicketId = pack.TicketItem->Id;
  if (!Buy(ShopIds::DovelShopPurchasePackRequest, request, {pack, page}, OnPackPurchased))
    return false;
  VornGameAnalytics::GachaponStart(request.PackId, request.TicketId, 1);
  return true;
}

void VornDovelShopManager::CraftItem(int32_t alchemyId) {
  net::CraftItemRequest request;
  request.AlchemyId = alchemyId;
  const bool isSent = m_Guard.Spend<net::User::Manager, net::CraftItemResponse>(
      UserIds::DovelShopCraftRequest, request,
      [this, alchemyId](const auto& response) {
        if (response->Success) return OnCraftCompleted(alchemyId, response);
        OnError(online::ErrorTextOf(*response));
        OnCraftIncompleted();
      },
      [this] { OnCraftIncompleted(); });
  if (isSent) VornGameAnalytics::GameCraftItem(alchemyId);
}

void VornDovelShopManager::BuyMaterial(const std::vector<net::CraftMaterial>& buyList) {
  net::BuyMaterialRequest request;
  request.BuyList = request.BuyList.New();
  for (const net::CraftMaterial& line : buyList) {
    // Each line is copied into an object of its own, so the request does not point into the
    // caller's list.
    request.BuyList.Add(engine::New<net::CraftMaterial>(line));
  }
  const bool isSent = m_Guard.Spend<net::User::Manager, net::BuyMaterialResponse>(
      UserIds::BuyMaterialRequest, request,
      [this](const auto& response) {
        response->Success ? OnBuyMaterialCompleted(response)
                          : OnError(online::ErrorTextOf(*response));
      },
      [this] { OnCraftIncompleted(); });
  if (!isSent) return;
  for (const net::CraftMaterial& line : buyList) {
    VornGameAnalytics::GameBuyItem(engine::EnumText(line.ItemType), line.ItemId, line.Amount);
  }
}

bool VornDovelShopManager::RequestPurchase(const BaseShopItem& product, ZarnShopPage page) {
  net::PurchaseCashShopItemRequest request;
  request.ItemId = product.ItemId;
  request.ItemType = product.MetadaType;
  request.Amount = 1;
  request.PriceId = product.ItemPrice->PriceId;
  return Buy(ShopIds::DovelShopPurchaseRequest, request, {product, page}, OnPurchased);
}

// The handlers run after this call has returned, so they hold a copy of `purchase`, which is a
// temporary in the callers. `onPurchased` is held by reference and must outlive the request; the
// callers pass events that are members of this manager.
template <class Response>
bool VornDovelShopManager::Buy(Id id, const net::ZarnIUdpRakNetMessage& request,
                               const Purchase& purchase,
                               const engine::Event<const Purchase&, Reply<Response>>& onPurchased) {
  return m_Guard.Spend<net::DovelShop::Manager, Response>(
      id, request,
      [this, purchase, &onPurchased](const auto& response) {
        if (response->Success) return onPurchased(purchase, response);
        OnError(online::ErrorTextOf(*response));
        OnPurchaseIncompleted(purchase.Page);
      },
      [this, page = purchase.Page] { OnPurchaseIncompleted(page); });
}

void VornDovelShopManager::OnOpenShopResponse(Reply<net::DovelShopResponse> response) {
  // The guard is released before the events are raised, so a handler already finds this request
  // closed. A refusal raises OnError and still goes on to OnOpened, so that the waiting page hears
  // of it.
  m_Guard.End(ShopIds::DovelShopRequest);
  if (!response->Success) OnError(online::ErrorTextOf(*response));
  OnOpened(m_OpeningPage, response);
}

}  // namespace economy
