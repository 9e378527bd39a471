#pragma once

#include <optional>
#include <unordered_map>
#include <vector>

#include "battle/server/players/PlayerChannel.h"
#include "net/protocol/position/Position.h"
#include "net/protocol/shop/MatchShopRecords.h"

namespace battle::server {

class PlayerItems;

// The shops on the map: their products, and the purchases and sales of players who stand near one.
class VornShopManager : public engine::Tracked {
 public:
  VornShopManager(const Roster& roster, PlayerItems& items);

  // Fills a shop that has entered the match with the products of its kind.
  void AddShopProducts(int32_t shopUid, int32_t shopId, const net::Position& place);
  // Once a frame: delivers what is held for buyers who can no longer decide.
  void Update();

 private:
  struct Shop {
    net::Position Place;
    std::vector<net::ShopDetail> Stock;
  };
  using Completion = net::PlayerPurchaseCompletedWithConditionRequest;
  // A paid purchase that waits until the buyer has decided what to do with the equipment that it
  // replaces, but not longer than the buyer is at a shop.
  struct HeldPurchase {
    int32_t ProductId = 0;
    net::ItemGroupType Group = {};
  };

  void OnOpenShopRequest(const net::ShopOpenRequest& request, const Player& sender);
  void OnPlayerPurchaseItemRequest(const net::PlayerPurchaseItemRequest& request,
                                   const Player& buyer);
  void PurchaseConditionRequest(const Completion& request, const Player& buyer);
  void OnPlayerSellItemRequest(const net::PlayerSellItemRequest& request, const Player& seller);

  net::PurchaseState Purchase(net::ShopDetail& product, net::TransactionState state,
                              const Player& buyer);
  bool Sell(const net::PlayerSellItemRequest& request, const Player& seller);
  bool IsAtAShop(const Player& player) const;
  bool Holds(const Player& buyer, int32_t productId, net::ItemGroupType group) const;
  void DeliverHeld(const Player& buyer);

  const Roster& m_Roster;
  PlayerItems& m_Items;
  PlayerChannel m_GamePlay;
  std::unordered_map<int32_t, Shop> m_ShopProductDict;        // by uid
  std::unordered_map<int32_t, int32_t> m_LastOpened;          // the shop's uid, by user id
  std::unordered_map<int32_t, HeldPurchase> m_HeldPurchases;  // by user id
};

}  // namespace battle::server
