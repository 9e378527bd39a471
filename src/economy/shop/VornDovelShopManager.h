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

// What was bought, as it was offered at that time.
struct Purchase {
  BaseShopItem Product;
  ZarnShopPage Page = ZarnShopPage::None;
};

// Fetches the products of the premium shop, and sends the requests to buy, rent and craft. A
// request that costs something is ignored while the result of a payment is open.
class VornDovelShopManager : public engine::Tracked {
 public:
  template <class Record>
  using Reply = const engine::Shared<Record>&;

  // The products have arrived, or none after a refusal.
  engine::Event<ZarnShopPage, Reply<net::DovelShopResponse>> OnOpened;
  // The lobby has accepted a request. The handler shows the result and adds the goods to the
  // inventory.
  engine::Event<const Purchase&, Reply<net::PurchaseCashShopItemResponse>> OnPurchased;
  engine::Event<const Purchase&, Reply<net::PurchasePackResponse>> OnPackPurchased;
  engine::Event<int32_t /*alchemyId*/, Reply<net::CraftItemResponse>> OnCraftCompleted;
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
  // False if the request is ignored.
  bool PurchasePack(const BaseShopItem& pack, ZarnShopPage page);
  void CraftItem(int32_t alchemyId);
  void BuyMaterial(const std::vector<net::CraftMaterial>& buyList);

 private:
  using Id = online::RequestGuard::Request;

  // False if the request is ignored.
  bool RequestPurchase(const BaseShopItem& product, ZarnShopPage page);
  template <class Response>
  bool Buy(Id id, const net::ZarnIUdpRakNetMessage& request, const Purchase& purchase,
           const engine::Event<const Purchase&, Reply<Response>>& onPurchased);
  void OnOpenShopResponse(Reply<net::DovelShopResponse> response);

  AccountGuard m_Guard{OnBusy, OnError};
  ZarnShopPage m_OpeningPage = ZarnShopPage::None;
};

}  // namespace economy
