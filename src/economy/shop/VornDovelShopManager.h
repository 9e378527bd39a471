#pragma once

#include <string>
#include <vector>

#include "economy/shop/BaseShopItem.h"
#include "engine/core/Event.h"
#include "net/protocol/shop/CraftRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

// Who asks the shop, and is told what came of it.
enum class ZarnShopPage { None, DovelShop, InsufficientMoney };

// Asks the lobby for the premium shop's products, buys, rents and crafts. A request that costs
// something is ignored while another one waits.
//
// A payment that was never answered may have been taken all the same. Nothing more is then paid
// before the lobby has told what the player owns.
class VornDovelShopManager : public engine::Tracked {
 public:
  template <class Record>
  using Reply = const engine::Shared<Record>&;

  // The products have come; none after a refusal.
  engine::Event<ZarnShopPage, Reply<net::DovelShopResponse>> OnOpened;
  // What the lobby has granted. Whoever shows it also takes the goods.
  engine::Event<ZarnShopPage, Reply<net::PurchaseCashShopItemResponse>> OnPurchased;
  engine::Event<Reply<net::PurchasePackResponse>> OnPackPurchased;
  engine::Event<Reply<net::CraftItemResponse>> OnCraftCompleted;
  engine::Event<Reply<net::BuyMaterialResponse>> OnBuyMaterialCompleted;
  // Refused, or not answered in time. OnError tells why.
  engine::Event<ZarnShopPage> OnPurchaseIncompleted;  // of packs too
  engine::Event<> OnCraftIncompleted;
  // The player wants to pay again after a payment without an answer. Ask the lobby what he owns,
  // and call Reset when it has told.
  engine::Event<> OnDoubt;
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;

  VornDovelShopManager();

  void OpenShopRequest(ZarnShopPage page);
  // One piece at the product's price; for a rental, the one that the player has chosen.
  void PurchaseItem(const BaseShopItem& product, ZarnShopPage page);
  void RentalItem(const BaseShopItem& product, ZarnShopPage page);
  void PurchasePack(const BaseShopItem& pack, ZarnShopPage page);
  void CraftItem(int32_t alchemyId);
  void BuyMaterial(const std::vector<net::CraftMaterial>& buyList);
  // Forgets what was asked.
  void Reset();

 private:
  using Id = online::RequestGuard::Request;

  // False where the request is ignored.
  bool MayPay();
  void Wait(Id request, engine::Callback<> onTimeOut);
  // False for a refusal, which is reported.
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
  bool m_IsInDoubt = false;  // A payment has had no answer.
};

}  // namespace economy
