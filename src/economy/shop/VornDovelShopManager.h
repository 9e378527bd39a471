#pragma once

#include <string>
#include <vector>

#include "economy/AccountGuard.h"
#include "economy/shop/BaseShopItem.h"
#include "engine/core/Event.h"
#include "net/protocol/shop/CraftRecords.h"

namespace economy {

// The page that has sent a request and gets its result.
enum class ZarnShopPage { None, DovelShop, InsufficientMoney };

// Fetches the products of the premium shop, and sends the requests to buy, rent and craft. A
// request that costs something is ignored while another one is waiting, or while the result of the
// last one is unclear.
class VornDovelShopManager : public engine::Tracked {
 public:
  template <class Record>
  using Reply = const engine::Shared<Record>&;

  // The products have arrived, or none after a refusal.
  engine::Event<ZarnShopPage, Reply<net::DovelShopResponse>> OnOpened;
  // The lobby has accepted a request. The handler shows the result and adds the goods to the
  // inventory.
  engine::Event<ZarnShopPage, Reply<net::PurchaseCashShopItemResponse>> OnPurchased;
  engine::Event<Reply<net::PurchasePackResponse>> OnPackPurchased;
  engine::Event<Reply<net::CraftItemResponse>> OnCraftCompleted;
  engine::Event<Reply<net::BuyMaterialResponse>> OnBuyMaterialCompleted;
  // Refused, or not answered in time. OnError has the reason.
  engine::Event<ZarnShopPage> OnPurchaseIncompleted;  // also raised for packs
  engine::Event<> OnCraftIncompleted;
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;

  VornDovelShopManager();

  void OpenShopRequest(ZarnShopPage page);
  // Buys one unit at the product's price. For a rental, it uses the price that the player has
  // chosen.
  void PurchaseItem(const BaseShopItem& product, ZarnShopPage page);
  void RentalItem(const BaseShopItem& product, ZarnShopPage page);
  void PurchasePack(const BaseShopItem& pack, ZarnShopPage page);
  void CraftItem(int32_t alchemyId);
  void BuyMaterial(const std::vector<net::CraftMaterial>& buyList);

 private:
  using Id = online::RequestGuard::Request;

  // False if the lobby refused, which is reported to the player.
  bool Accept(Id request, const net::EmptyResponse& response);
  // False if the request is ignored.
  bool RequestPurchase(const BaseShopItem& product, ZarnShopPage page);

  void OnOpenShopResponse(Reply<net::DovelShopResponse> response);
  void OnDovelShopPurchaseResponse(Reply<net::PurchaseCashShopItemResponse> response);
  void OnDovelShopPurchasePackResponse(Reply<net::PurchasePackResponse> response);
  void OnCraftResponse(Reply<net::CraftItemResponse> response);
  void OnBuyMaterialResponse(Reply<net::BuyMaterialResponse> response);

  AccountGuard m_Guard{OnBusy, OnError};
  ZarnShopPage m_OpeningPage = ZarnShopPage::None;
  ZarnShopPage m_BuyingPage = ZarnShopPage::None;
};

}  // namespace economy
