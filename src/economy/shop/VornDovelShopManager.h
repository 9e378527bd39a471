#pragma once

#include <string>
#include <vector>

#include "economy/shop/BaseShopItem.h"
#include "engine/core/Event.h"
#include "net/protocol/shop/CraftRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

// The page that has sent a request and gets its result.
enum class ZarnShopPage { None, DovelShop, InsufficientMoney };

// Fetches the products of the premium shop, and sends the requests to buy, rent and craft. A
// request that costs something is ignored while another one is waiting.
// If a payment gets no answer, it may still have been made. No further payment is then possible
// until the lobby has sent what the player owns.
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
  // The player wants to pay after a payment without an answer. Ask the lobby what the player owns,
  // and call Reset when the answer has arrived.
  engine::Event<> OnDoubt;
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
  // Drops the pending request.
  void Reset();

 private:
  using Id = online::RequestGuard::Request;

  // False if the request is ignored.
  bool MayPay();
  void Wait(Id request, engine::Callback<> onTimeOut);
  // False if the lobby refused, which is reported to the player.
  bool Accept(Id request, const net::EmptyResponse& response);
  bool RequestPurchase(const BaseShopItem& product, ZarnShopPage page);

  void OnOpenShopResponse(Reply<net::DovelShopResponse> response);
  void OnDovelShopPurchaseResponse(Reply<net::PurchaseCashShopItemResponse> response);
  void OnDovelShopPurchasePackResponse(Reply<net::PurchasePackResponse> response);
  void OnCraftResponse(Reply<net::CraftItemResponse> response);
  void OnBuyMaterialResponse(Reply<net::BuyMaterialResponse> response);

  online::RequestGuard m_Guard{OnBusy, OnError};
  ZarnShopPage m_OpeningPage = ZarnShopPage::None;
  ZarnShopPage m_BuyingPage = ZarnShopPage::None;
  bool m_IsProgressing = false;
  bool m_IsInDoubt = false;  // a payment was not answered
};

}  // namespace economy
