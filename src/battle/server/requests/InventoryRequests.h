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

// Answers the players' requests about the items that they carry. Requests from players who are
// dead or knocked down, and requests for something that the sender does not have, are ignored.
class InventoryRequests : public engine::Tracked {
 public:
  InventoryRequests(const Roster& roster, PlayerItems& items, Interactions& interactions);

  // Once a frame.
  void CoolDown(float seconds);

 private:
  void OnInventoryUseItemRequest(const net::UseItemRequest& request, const Player& sender);
  // Whatever the request says, the items land on the map.
  void OnInventoryDropItemRequest(const net::DropItemRequest& request, const Player& sender);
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
  // Only users who have used an item have cooldowns.
  std::map<int32_t, engine::Shared<net::InventoryData>> m_ItemUsers;
  // The game time from which a user may use an item again, no matter which stack it comes from.
  std::map<std::pair<int32_t, int32_t>, double> m_ReadyAt;
};

}  // namespace battle::server
