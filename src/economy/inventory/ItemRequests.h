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
// A request is ignored while another one is waiting, or while the result of the last one is
// unclear.
class ItemRequests : public engine::Tracked {
 public:
  // The lobby has accepted a request. The handler shows the result, adds it to the inventory, and
  // reduces the slot that was used. The slot is none if the inventory is up to date already.
  engine::Event<const net::SellItemResponse&> OnSold;
  engine::Event<const net::UseBoosterResponse&, const SlotRef&> OnBoosterUsed;
  engine::Event<const net::OpenLootBoxResponse&, const SlotRef&> OnLootBoxOpened;
  engine::Event<const net::UserOpenPackResponse&, const SlotRef&> OnPackOpened;
  // Gets the answer and the request. The request is empty if the inventory is up to date already.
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
  template <class Record>
  using Reply = const engine::Shared<Record>&;

  static void TellOfUse(const net::SlotData& slot);
  // False if the request is ignored.
  template <class Manager>
  bool Send(Id id, const net::ZarnIUdpRakNetMessage& request, const SlotRef& slot);
  // The slot that the answered request was for.
  SlotRef End(Id request);

  void OnSellItemResponse(Reply<net::SellItemResponse> response);
  void OnUseBoosterResponse(Reply<net::UseBoosterResponse> response);
  void OnOpenLootBoxResponse(Reply<net::OpenLootBoxResponse> response);
  void OnOpenPackResponse(Reply<net::UserOpenPackResponse> response);
  void OnSalvageResponse(Reply<net::UserSalvageResponse> response);

  VornInventoryManager& m_Inventory;
  AccountGuard m_Guard;
  net::UserSalvageRequest m_Salvage;
  SlotRef m_Slot;  // of the pending request
};

}  // namespace economy
