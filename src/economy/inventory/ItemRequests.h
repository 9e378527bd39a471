#pragma once

#include "economy/inventory/HallInventory.h"
#include "engine/core/Event.h"
#include "net/protocol/gacha/GachaRecords.h"
#include "net/protocol/inventory/HallInventoryRecords.h"
#include "net/protocol/shop/CraftRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

class VornInventoryManager;

// Asks the lobby to sell, use, open and salvage what the player owns. Busy signal and errors are
// the inventory's.
//
// What is asked for is gone once the lobby has granted it, whether its answer arrives or not. So
// one request waits at a time, and after one without an answer nothing more is asked before the
// lobby has told what the player owns.
class ItemRequests : public engine::Tracked {
 public:
  // What the lobby has granted. Whoever shows it also files it, and lowers the slot that has been
  // used; none where the inventory counts without it already.
  engine::Event<const net::SellItemResponse&> OnSold;
  engine::Event<const net::UseBoosterResponse&, const SlotRef&> OnBoosterUsed;
  engine::Event<const net::OpenLootBoxResponse&, const SlotRef&> OnLootBoxOpened;
  engine::Event<const net::UserOpenPackResponse&, const SlotRef&> OnPackOpened;
  // With the request; an empty one where the inventory counts without its items already.
  engine::Event<const net::UserSalvageResponse&, const net::UserSalvageRequest&> OnSalvaged;
  engine::Event<const std::string&> OnRefused;  // a box or a booster, with the reason
  // The player wants something while nobody knows what he owns. Ask the lobby, and call Reset when
  // it has told.
  engine::Event<> OnDoubt;

  explicit ItemRequests(VornInventoryManager& inventory);

  void SellItemRequest(SlotRef slot, int32_t amount, net::InventoryType type);
  void UseBoosterRequest(SlotRef booster);
  void OpenLootBoxRequest(SlotRef box);
  // A ticket without a pack is refused.
  void OpenOpenPackRequest(SlotRef ticket);
  void SalvageRequest(Items items, net::InventoryType type);
  // Forgets what was asked.
  void Reset();

 private:
  using Id = online::RequestGuard::Request;
  template <class Record>
  using Reply = const engine::Shared<Record>&;

  static void TellOfUse(const net::SlotData& slot);
  // False where the request is ignored.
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
  online::RequestGuard m_Guard;
  net::UserSalvageRequest m_Salvage;
  SlotRef m_Slot;
  Id m_SlotOf = 0;           // Its request.
  bool m_IsInDoubt = false;  // A request has had no answer.
};

}  // namespace economy
