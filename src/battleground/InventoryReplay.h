#pragma once

#include <cstdint>

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "net/protocol/appearance/EquipmentType.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace net {
struct EquipItemBroadcast;
struct FinishUseItemBroadcast;
struct PickupCurrencyResponse;
struct PickupItemResponse;
struct UserFullDetail;
}  // namespace net

namespace battleground {

// Applies the server's inventory messages to the player's inventory and to the other characters.
class InventoryReplay : public engine::Tracked {
 public:
  // A character has put on or taken off an item. Gets the character, the item's id, and whether it
  // is worn now.
  engine::Event<battle::VornActorCharacter&, int32_t, bool> OnWornChanged;

  explicit InventoryReplay(battle::client::OwnInventory& inventory);

  // Takes over the server's copy in the player's record, at the start and after a reconnect.
  void LoadInventory(const net::UserFullDetail& detail);

 private:
  void OnInventoryPickupItemResponse(const net::PickupItemResponse& response);
  void OnInventoryPickupCurrencyResponse(const net::PickupCurrencyResponse& response);
  void OnInventoryFinishUseItemBroadcast(const net::FinishUseItemBroadcast& record);
  void OnInventoryEquipItemBroadcast(const net::EquipItemBroadcast& record);
  void OnEquipmentChanged(net::EquipmentSubType place, int32_t itemId, bool isEquipped);
  void Wear(int32_t userId, net::EquipmentSubType place, int32_t itemId, bool isEquipped);
  void UpdateActorInventory();

  battle::client::OwnInventory& m_Inventory;
};

}  // namespace battleground
