#pragma once

#include <map>
#include <tuple>

#include "battle/actors/inventory/Carrier.h"
#include "battle/server/players/PlayerChannel.h"
#include "engine/core/Event.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/SlotData.h"

namespace net {
struct Position;
}

namespace battle::server {

class ClassChange;
class MatchParties;

// All changes to a player's inventory go through this class: loot, money, purchases and start
// weapons. It informs the player of every change.
class PlayerItems : public engine::Tracked {
 public:
  using Stack = engine::Shared<net::SlotData>;
  using Leaving = Carrier::Leaving;

  // A stack has left a player's inventory and must be put on the map at this position.
  engine::Event<const net::SlotData&, const net::Position&> OnDrop;

  PlayerItems(const Roster& roster, const MatchParties& parties, ClassChange& classes);

  // Gives the user the item, group and quantity of the slot, as if picked up. Equipment is put on,
  // whatever does not fit is dropped, and a negative amount of money is taken away. Users without a
  // character are ignored. With enableIncomeCalculate, money is multiplied by the player's bonus.
  void GeneratePickupItemRequest(const net::SlotData& slot, int32_t userId,
                                 bool enableIncomeCalculate = false);
  // The balance never falls below 0.
  void AddMoney(const Player& player, int32_t amount);
  // Puts a purchased stack into the backpack even if it could be worn.
  void Stow(const Player& player, const net::SlotData& slot);

  // Puts on a stack from the player's lists, or a new one. What was worn is taken off first.
  void Equip(const Player& player, Stack stack);
  // If a weapon is taken off without a replacement, the player gets the default weapon.
  void Unequip(const Player& player, net::EquipmentSubType slot, Leaving leaving, bool isReplace);
  // Drops units of a listed stack; 0, or more than there are, means all. Without isSpawn they
  // disappear instead of landing on the map.
  void Drop(const Player& player, Stack stack, int32_t quantity, bool isSpawn = true);

  // 0 without a relic.
  static int32_t GetSpecialEquipmentId(const Player& player);

 private:
  class PlayerCarrier;

  void BroadcastEquipment(const Player& player, int32_t itemId, bool isEquip);
  void HoldRelic(const Player& player, bool isHeld);
  void DropSurplus(const Player& player);
  void OnDropItemRequest(const net::SlotData& stack, const Player& player);

  // How many of these units the player has not picked up before.
  int32_t TakeNew(int32_t userId, const net::SlotData& slot);

  const Roster& m_Roster;
  const MatchParties& m_Parties;
  ClassChange& m_Classes;
  PlayerChannel m_Inventory;
  // What each user has dropped and not yet picked up again, by kind and id.
  std::map<std::tuple<int32_t, net::ItemGroupType, int32_t>, int32_t> m_Dropped;
};

}  // namespace battle::server
