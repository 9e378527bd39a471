#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "net/protocol/shop/MatchShopRecords.h"
#include "net/transport/ZarnUdpRakNetId.h"

namespace data {
struct Equipment;
}
namespace net {

struct SpawnData;
}  // namespace net

namespace battle::client {

class OwnInventory;

// The player's purchases and sales at the shops on the map. It sends the requests, updates the
// player's inventory after a sale, plays the sounds, and informs the screens of the result.
class VornShopManager : public engine::Tracked {
 public:
  // True from the purchase of equipment, or from a choice, until the answer arrives, because that
  // may be a question. Quick taps that buy or sell anything else all count.
  engine::Event<bool> OnBusy;
  engine::Event<const engine::List<engine::Shared<net::ShopDetail>>&> OnShopOpened;
  // Somebody, perhaps the player, has bought a product of the open shop.
  engine::Event<const net::PlayerPurchaseItemResponse&> OnStockChanged;
  // The backpack is full. The player must choose whether to sell or to drop the worn item with this
  // id, so that the purchase can take its place.
  engine::Event<int32_t, net::PurchaseState> OnChoiceNeeded;
  // Gets the key of the text for a toast.
  engine::Event<const std::string&> OnNotice;

  explicit VornShopManager(OwnInventory& inventory);

  // Purchases go to the shop that was opened last.
  void PlayerOpenShopRequest(const net::SpawnData& shop);
  void PurchaseItemRequest(int32_t itemId, net::TransactionState state, net::ItemGroupType group);
  // Sells one unit. The sub type matters only for something that is worn.
  void SellItemRequest(int32_t itemId, net::ItemGroupType group, net::InventorySource source,
                       net::EquipmentSubType subType);

  // Each of these completes a purchase that is waiting for the place of a worn item.
  void SellItemConditionRequest(const data::Equipment& equipped, int32_t productId,
                                net::ItemGroupType group);
  void KeepItemRequest(int32_t productId, net::ItemGroupType group);
  void DropItemRequest(int32_t productId, net::ItemGroupType group);

 private:
  using Completed = net::PlayerPurchaseCompletedWithConditionResponse;

  void OnShopOpenResponse(const engine::Shared<net::ShopOpenResponse>& response);
  void OnPlayerPurchaseResponse(const engine::Shared<net::PlayerPurchaseItemResponse>& reply);
  void OnPlayerPurchaseBroadcast(const engine::Shared<net::PlayerPurchaseItemResponse>& reply);
  void OnPlayerSellResponse(const engine::Shared<net::PlayerSellItemResponse>& reply);
  void OnPurchasedConditionCompleted(const engine::Shared<Completed>& reply);
  void Complete(int32_t productId, net::ItemGroupType group, net::PurchaseState decision);
  void TellReceived();

  OwnInventory& m_Inventory;
  int32_t ShopUid = 0;
};

}  // namespace battle::client
