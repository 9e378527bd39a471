#pragma once

#include <map>

#include "battle/server/players/PlayerChannel.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"

namespace net {
struct InventoryData;
}

namespace battle::server {

class Interactions;
class PlayerItems;

// What players ask to do with the things that they carry. A request that names something the sender
// does not have, or that comes from the dead, is ignored.
class InventoryRequests : public engine::Tracked {
 public:
  InventoryRequests(const Roster& roster, PlayerItems& items, Interactions& interactions);

  // Also for skills that steal.
  void OnInventoryDropItemRequest(const net::DropItemRequest& request, const Player& sender);
  // Once a frame.
  void CoolDown(float seconds);

 private:
  void OnInventoryUseItemRequest(const net::UseItemRequest& request, const Player& sender);
  void OnInventoryMoveItemRequest(const net::MoveItemRequest& request, const Player& sender);
  void OnInventorySortItemRequest(const net::SortItemRequest& request, const Player& sender);
  void OnInventoryEquipItemRequest(const net::EquipItemRequest& request, const Player& sender);
  void OnInventoryUnequipItemRequest(const net::UnequipItemRequest& request, const Player& sender);
  void Use(const Player& player, const engine::Shared<net::SlotData>& stack, float cooldown,
           int32_t targetId);

  const Roster& m_Roster;
  PlayerItems& m_Items;
  Interactions& m_Interactions;
  PlayerChannel m_Inventory;
  // Only who has used an item has anything to cool down.
  std::map<int32_t, engine::Shared<net::InventoryData>> m_ItemUsers;
  // The game time from which a user may use an item again, whichever stack it comes from.
  std::map<std::pair<int32_t, int32_t>, double> m_ReadyAt;
};

}  // namespace battle::server
