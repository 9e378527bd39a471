#pragma once

#include <cstdint>

#include "engine/core/Tracked.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace net {
struct FinishUseItemBroadcast;
struct PickupCurrencyResponse;
struct PickupItemResponse;
struct UserFullDetail;
}  // namespace net

namespace battleground {

class MatchCharacters;

// Applies the server's inventory messages to the player's inventory.
class InventoryReplay : public engine::Tracked {
 public:
  InventoryReplay(battle::client::OwnInventory& inventory, MatchCharacters& characters);

  // Takes over the server's copy in the player's record, at the start and after a reconnect.
  void LoadInventory(const net::UserFullDetail& detail);

 private:
  void OnInventoryPickupItemResponse(const net::PickupItemResponse& response);
  void OnInventoryPickupCurrencyResponse(const net::PickupCurrencyResponse& response);
  void OnInventoryFinishUseItemBroadcast(const net::FinishUseItemBroadcast& record);
  void OnEquipmentChanged(net::EquipmentSubType place, int32_t itemId, bool isEquipped);
  void UpdateActorInventory();

  battle::client::OwnInventory& m_Inventory;
  MatchCharacters& m_Characters;
};

}  // namespace battleground
