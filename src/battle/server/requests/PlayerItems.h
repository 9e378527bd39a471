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

// The only way into and out of a player's inventory: loot, money, purchases and the start weapon
// come in here, and the player is told of every change.
class PlayerItems : public engine::Tracked {
 public:
  using Stack = engine::Shared<net::SlotData>;
  using Leaving = Carrier::Leaving;

  // A stack leaves a player and is to lie on the map at this place.
  engine::Event<const net::SlotData&, const net::Position&> OnDrop;

  PlayerItems(const Roster& roster, const MatchParties& parties, ClassChange& classes);

  // Takes the slot's item, group and quantity as if the user had picked them up. Equipment is put
  // on, what finds no place is dropped, and a negative amount of money is paid. Nothing happens to
  // a user without a character. Income is money that grows by the player's multiplier.
  void GeneratePickupItemRequest(const net::SlotData& slot, int32_t userId,
                                 bool enableIncomeCalculate = false);
  // The purse never falls below 0.
  void AddMoney(const Player& player, int32_t amount);
  // A bought stack that stays in the backpack although it could be worn.
  void Stow(const Player& player, const net::SlotData& slot);

  // Wears a stack of the player's lists, or a new one; what was worn leaves first.
  void Equip(const Player& player, Stack stack);
  // A weapon that is not replaced gives way to the default weapon.
  void Unequip(const Player& player, net::EquipmentSubType slot, Leaving leaving, bool isReplace);
  // Units of a listed stack; 0, or more than there are, means all. Without isSpawn they are gone.
  void Drop(const Player& player, Stack stack, int32_t quantity, bool isSpawn = true);

  // 0 without a relic.
  static int32_t GetSpecialEquipmentId(const Player& player);

 private:
  class PlayerCarrier;

  void BroadcastEquipment(const Player& player, int32_t itemId, bool isEquip);
  void HoldRelic(const Player& player, bool isHeld);
  void DropSurplus(const Player& player);
  void OnDropItemRequest(const net::SlotData& stack, const Player& player);

  // How many of these the player picks up for the first time.
  int32_t TakeNew(int32_t userId, const net::SlotData& slot);

  const Roster& m_Roster;
  const MatchParties& m_Parties;
  ClassChange& m_Classes;
  PlayerChannel m_Inventory;
  // What each user has dropped and not picked up again, by kind and id.
  std::map<std::tuple<int32_t, net::ItemGroupType, int32_t>, int32_t> m_Dropped;
};

}  // namespace battle::server
