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
  const auto shop = ManagerOf<net::DovelShop::Manager>();
  shop->SetCallBack(ShopIds::DovelShopResponse, this, &VornDovelShopManager::OnOpenShopResponse);
  shop->SetCallBack(ShopIds::DovelShopPurchaseResponse, this,
                    &VornDovelShopManager::OnDovelShopPurchaseResponse);
  shop->SetCallBack(ShopIds::DovelShopPurchasePackResponse, this,
                    &VornDovelShopManager::OnDovelShopPurchasePackResponse);
  const auto user = ManagerOf<net::User::Manager>();
  user->SetCallBack(UserIds::DovelShopCraftResponse, this, &VornDovelShopManager::OnCraftResponse);
  user->SetCallBack(UserIds::BuyMaterialResponse, this,
                    &VornDovelShopManager::OnBuyMaterialResponse);
}

void VornDovelShopManager::OpenShopRequest(ZarnShopPage page) {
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

void VornDovelShopManager::PurchasePack(const BaseShopItem& pack, ZarnShopPage page) {
  if (!m_Guard.MaySpend()) return;
  m_BuyingPage = page;
  net::PurchasePackRequest request;
  request.PackId = pack.ItemId;
  request.IsKeepInInventory = pack.IsKeepInInventory;
  request.TicketId = pack.TicketItem->Id;
  ManagerOf<net::DovelShop::Manager>()->SendData(ShopIds::DovelShopPurchasePackRequest, request,
                                                 net::LobbyChannel);
  m_Guard.BeginChange(ShopIds::DovelShopPurchasePackRequest,
                      [this] { OnPurchaseIncompleted(m_BuyingPage); });
  VornGameAnalytics::GachaponStart(request.PackId, request.TicketId, 1);
}

void VornDovelShopManager::CraftItem(int32_t alchemyId) {
  if (!m_Guard.MaySpend()) return;
  net::CraftItemRequest request;
  request.AlchemyId = alchemyId;
  ManagerOf<net::User::Manager>()->SendData(UserIds::DovelShopCraftRequest, request,
                                            net::LobbyChannel);
  m_Guard.BeginChange(UserIds::DovelShopCraftRequest, [this] { OnCraftIncompleted(); });
  VornGameAnalytics::GameCraftItem(alchemyId);
}

void VornDovelShopManager::BuyMaterial(const std::vector<net::CraftMaterial>& buyList) {
  if (!m_Guard.MaySpend()) return;
  net::BuyMaterialRequest request;
  request.BuyList = request.BuyList.New();
  for (const net::CraftMaterial& line : buyList) {
    request.BuyList.Add(engine::New<net::CraftMaterial>(line));
    VornGameAnalytics::GameBuyItem(engine::EnumText(line.ItemType), line.ItemId, line.Amount);
  }
  ManagerOf<net::User::Manager>()->SendData(UserIds::BuyMaterialRequest, request,
                                            net::LobbyChannel);
  m_Guard.BeginChange(UserIds::BuyMaterialRequest);
}

bool VornDovelShopManager::Accept(Id request, const net::EmptyResponse& response) {
  m_Guard.EndChange(request);
  if (!response.Success) OnError(online::ErrorTextOf(response));
  return response.Success;
}

bool VornDovelShopManager::RequestPurchase(const BaseShopItem& product, ZarnShopPage page) {
  if (!m_Guard.MaySpend()) return false;
  m_BuyingPage = page;
  net::PurchaseCashShopItemRequest request;
  request.ItemId = product.ItemId;
  request.ItemType = product.MetadaType;
  request.Amount = 1;
  request.PriceId = product.ItemPrice->PriceId;
  ManagerOf<net::DovelShop::Manager>()->SendData(ShopIds::DovelShopPurchaseRequest, request,
                                                 net::LobbyChannel);
  m_Guard.BeginChange(ShopIds::DovelShopPurchaseRequest,
                      [this] { OnPurchaseIncompleted(m_BuyingPage); });
  return true;
}

void VornDovelShopManager::OnOpenShopResponse(Reply<net::DovelShopResponse> response) {
  m_Guard.End(ShopIds::DovelShopRequest);
  if (!response->Success) OnError(online::ErrorTextOf(*response));
  OnOpened(m_OpeningPage, response);
}

void VornDovelShopManager::OnDovelShopPurchaseResponse(
    Reply<net::PurchaseCashShopItemResponse> response) {
  const bool isGranted = Accept(ShopIds::DovelShopPurchaseRequest, *response);
  isGranted ? OnPurchased(m_BuyingPage, response) : OnPurchaseIncompleted(m_BuyingPage);
}

void VornDovelShopManager::OnDovelShopPurchasePackResponse(
    Reply<net::PurchasePackResponse> response) {
  const bool isGranted = Accept(ShopIds::DovelShopPurchasePackRequest, *response);
  isGranted ? OnPackPurchased(response) : OnPurchaseIncompleted(m_BuyingPage);
}

void VornDovelShopManager::OnCraftResponse(Reply<net::CraftItemResponse> response) {
  Accept(UserIds::DovelShopCraftRequest, *response) ? OnCraftCompleted(response)
                                                    : OnCraftIncompleted();
}

void VornDovelShopManager::OnBuyMaterialResponse(Reply<net::BuyMaterialResponse> response) {
  if (Accept(UserIds::BuyMaterialRequest, *response)) OnBuyMaterialCompleted(response);
}

}  // namespace economy
