#pragma once

#include "economy/AccountGuard.h"
#include "economy/inventory/HallInventory.h"
#include "engine/core/Event.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "net/protocol/inventory/HallInventoryRecords.h"
#include "net/protocol/shop/CraftRecords.h"

namespace economy {

class VornInventoryManager;

// Sends the requests to sell, use, open and salvage items. The busy signal and the errors are
// raised by the inventory.
// A request is ignored while the result of a payment is open.
class ItemRequests : public engine::Tracked {
 public:
  // The lobby has accepted a request. The handler shows the result, adds it to the inventory, and
  // reduces the slot that was used.
  engine::Event<const net::SellItemResponse&> OnSold;
  engine::Event<const net::UseBoosterResponse&, const SlotRef&> OnBoosterUsed;
  engine::Event<const net::OpenLootBoxResponse&, const SlotRef&> OnLootBoxOpened;
  engine::Event<const net::UserOpenPackResponse&, const SlotRef&> OnPackOpened;
  engine::Event<const net::UserSalvageResponse&, const net::UserSalvageRequest&> OnSalvaged;
  engine::Event<const std::string&> OnRefused;  // a box or a booster, with the reason

  explicit ItemRequests(VornInventoryManager& inventory);

  void SellItemRequest(SlotRef slot, int32_t amount, net::InventoryType type);
  void UseBoosterRequest(SlotRef booster);
  void OpenLootBoxRequest(SlotRef box);
  // Refused if the ticket has no pack.
  void OpenOpenPackRequest(SlotRef ticket);
  void SalvageRequest(Items items, net::InventoryType type);

 private:
  using Id = online::RequestGuard::Request;

  static void TellOfUse(const net::SlotData& slot);
  // Raises the event with the answer and its subject, or the error event after a refusal. False if
  // the request is ignored.
  template <class Manager, class Response, class... Subject>
  bool Send(Id id, const net::ZarnIUdpRakNetMessage& request,
            const engine::Event<const Response&, const Subject&...>& onAccepted,
            const engine::Event<const std::string&>& onRefused,
            const std::type_identity_t<Subject>&... subject);

  VornInventoryManager& m_Inventory;
  AccountGuard m_Guard;
};

}  // namespace economy
