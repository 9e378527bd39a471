/*
 * Applies loot, money, equipment changes and drops to a player's inventory and reports the results
 * to clients. Stack operations build a short-lived PlayerCarrier around the inventory; its base
 * class Carrier calls back into the overrides here, which send answers, announce worn items and
 * update the actor. Money bypasses the carrier and changes the balance directly. Units put on the
 * map are remembered in m_Dropped, so that picking them up again does not count as collecting.
 */
#include "battle/server/requests/PlayerItems.h"

#include <algorithm>
#include <cmath>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/server/match/MatchParties.h"
#include "battle/server/requests/ClassChange.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"

namespace battle::server {
namespace {

using net::EquipmentSubType;
using net::ItemGroupType;
using Message = net::Inventory::MessageId;

constexpr int32_t MoneyId = 1;

}  // namespace

// The inventory rules for one player. The player is informed of every change, and the other players
// of changes in what is worn.
class PlayerItems::PlayerCarrier final : public Carrier {
 public:
  // Both references are borrowed, so a carrier must not outlive the player it was built from. The
  // methods below create it as a temporary for a single operation.
  PlayerCarrier(PlayerItems& items, const Player& player)
      : Carrier(*player.Detail->Inventory), m_Items(items), m_Player(player) {}

 private:
  void Answer(const net::PickupItemResponse& response) override {
    m_Items.m_Inventory.Send(Message::PickupItemResponse, m_Player.UserId, response);
  }
  void Answer(const net::EquipItemResponse& response) override {
    m_Items.m_Inventory.Send(Message::EquipItemResponse, m_Player.UserId, response);
  }
  void Answer(const net::UnequipItemResponse& response) override {
    m_Items.m_Inventory.Send(Message::UnequipItemResponse, m_Player.UserId, response);
  }
  void Answer(const net::DropItemResponse& response) override {
    m_Items.m_Inventory.Send(Message::DropItemResponse, m_Player.UserId, response);
  }
  void PutOnMap(const net::SlotData& stack) override { m_Items.OnDropItemRequest(stack, m_Player); }

  void OnPuttingOn(EquipmentSubType slot, int32_t itemId) override {
    if (slot == EquipmentSubType::Special) m_Items.HoldRelic(m_Player, true);
    m_Items.BroadcastEquipment(m_Player, itemId, true);
  }
  void OnPutOn(EquipmentSubType, int32_t itemId) override {
    m_Player.Actor->EquipEquipment(itemId);
  }
  // Reverses both halves of putting on: the actor loses the item, the others are told, and for the
  // special slot the relic handling ends.
  void OnTakenOff(EquipmentSubType slot, int32_t itemId) override {
    m_Player.Actor->UnequipEquipment(itemId);
    m_Items.BroadcastEquipment(m_Player, itemId, false);
    if (slot == EquipmentSubType::Special) m_Items.HoldRelic(m_Player, false);
  }
  void Wield(int32_t weaponId) override { m_Items.m_Classes.OnEquipWeapon(m_Player, weaponId); }

  PlayerItems& m_Items;
  const Player& m_Player;
};

PlayerItems::PlayerItems(const Roster& roster, const MatchParties& parties, ClassChange& classes)
    : m_Roster(roster),
      m_Parties(parties),
      m_Classes(classes),
      m_Inventory(roster, net::VornUdpRakNetSystemId::InventorySystem) {
  classes.OnBackpackResized.Add(this, &PlayerItems::DropSurplus);
}

void PlayerItems::GeneratePickupItemRequest(const net::SlotData& slot, int32_t userId,
                                            bool enableIncomeCalculate) {
  const std::optional<Player> player = m_Roster.Find(userId);
  if (slot.Quantity == 0 || !player || !player->Actor) return;
  if (slot.ItemType == ItemGroupType::Currency) {
    const float multiplier = player->Actor->ActorStatistics().Modifier().InCurrencyMultiplier;
    // The bonus is rounded up to whole units: 5 with a multiplier of 1.25 gives 6.25 and so 7.
    return AddMoney(*player, enableIncomeCalculate
                                 ? int32_t(std::ceil(multiplier * float(slot.Quantity)))
                                 : slot.Quantity);
  }
  // This must happen before PickUp. Units that do not fit are dropped at once and enter m_Dropped,
  // and would then look like units the player had collected earlier.
  if (const int32_t count = TakeNew(userId, slot); count > 0) {
    player->Actor->Dynamic().CollectAmount[slot.ItemType][slot.ItemId] += count;
  }
  PlayerCarrier(*this, *player).PickUp(slot, player->Actor->Static().ItemMaxStack);
}

// Uses up the remembered drops. After dropping 5 units, picking up 8 returns 3 and leaves 0, so a
// further 2 all count as new. The key contains the user, so units dropped by somebody else are new
// as well.
int32_t PlayerItems::TakeNew(int32_t userId, const net::SlotData& slot) {
  const auto dropped = m_Dropped.find({userId, slot.ItemType, slot.ItemId});
  if (dropped == m_Dropped.end()) return slot.Quantity;
  const int32_t known = std::min(dropped->second, slot.Quantity);
  dropped->second -= known;
  return slot.Quantity - known;
}

void PlayerItems::AddMoney(const Player& player, int32_t amount) {
  if (amount == 0) return;
  int32_t& purse = player.Detail->Inventory->Currency;
  net::PickupCurrencyResponse response;
  response.UserId = player.UserId;
  // With 30 in the purse, an amount of -50 becomes max(-50, -30) = -30, so the response reports
  // what was really taken and the total becomes 0.
  response.Income = std::max(amount, -purse);
  response.TotalMoney = purse += response.Income;

  m_Inventory.Send(Message::PickupCurrencyResponse, player.UserId, response);
  m_Inventory.SendToSpectatorsOf(Message::PickupCurrencyResponse, player.UserId, response);
  // Observers whose viewpoint is this player are skipped, because the player's spectators have
  // been served just above.
  for (const int32_t observerId : m_Parties.ObserverIds()) {
    if (m_Roster.GetViewpoint(observerId) != player.Actor)
      m_Inventory.Send(Message::PickupCurrencyResponse, observerId, response);
  }

  DynamicStatistics& tallies = player.Actor->Dynamic();
  // Income is negative here, so subtracting it raises the tally of spent money: -30 adds 30. The
  // tallies use the limited income and not the requested amount.
  if (response.Income < 0) tallies.UseCurrencyAmount[MoneyId] -= response.Income;
  if (response.Income > 0)
    tallies.CollectAmount[ItemGroupType::Currency][MoneyId] += response.Income;
}

void PlayerItems::Stow(const Player& player, const net::SlotData& slot) {
  PlayerCarrier(*this, player).Stow(slot);
}

void PlayerItems::Equip(const Player& player, Stack stack) {
  PlayerCarrier(*this, player).Equip(std::move(stack));
}

void PlayerItems::Unequip(const Player& player, EquipmentSubType slot, Leaving leaving,
                          bool isReplace) {
  PlayerCarrier(*this, player).Unequip(slot, leaving, isReplace);
}

void PlayerItems::BroadcastEquipment(const Player& player, int32_t itemId, bool isEquip) {
  net::EquipItemBroadcast broadcast;
  broadcast.UserId = player.UserId;
  broadcast.ItemId = itemId;
  broadcast.IsEquip = isEquip;
  m_Inventory.SendToAll(Message::EquipItemBroadcast, broadcast, player.Address);
}

// Everybody sees who has a relic. It is dropped when its holder dies.
void PlayerItems::HoldRelic(const Player& player, bool isHeld) {
  framework::ZarnFramework::GetSystem<VornMapSystem>()->AlwaysActiveUser(player.UserId, isHeld);
  // Removing the old handler first keeps a repeated call for the same holder from registering two.
  player.Actor->OnHoldRelic.RemoveAll(this);
  if (!isHeld) return;
  // Set and not added to, so taking up a relic several times still counts once. Losing it does not
  // reset the value.
  player.Actor->Dynamic().ChampionBoxAmount = 1;
  // The handler runs later, when the caller's player reference may be gone, so it keeps the user
  // id and looks the player up again. The user must still be on the roster then. Taking the relic
  // off leads through OnTakenOff back to HoldRelic, which removes the handler.
  player.Actor->OnHoldRelic.Add(this, [this, userId = player.UserId] {
    Unequip(m_Roster.Find(userId).value(), EquipmentSubType::Special, Leaving::OntoMap, false);
  });
}

void PlayerItems::Drop(const Player& player, Stack stack, int32_t quantity, bool isSpawn) {
  PlayerCarrier(*this, player).Drop(std::move(stack), quantity, isSpawn);
}

void PlayerItems::DropSurplus(const Player& player) {
  const net::InventoryData& inventory = *player.Detail->Inventory;
  // The inventory is a live reference, so the count shrinks with each drop. The quantity 0 removes
  // a whole stack: with 12 stacks and a capacity of 10, the last two go.
  while (inventory.BackpackList.Count() > inventory.BackpackUnlockCapacity) {
    Drop(player, inventory.BackpackList.Items().back(), 0);
  }
}

// Reached through PutOnMap, so units that merely disappear are not remembered. A kind that is new
// to the map starts at 0, and repeated drops of it add up.
void PlayerItems::OnDropItemRequest(const net::SlotData& stack, const Player& player) {
  m_Dropped[{player.UserId, stack.ItemType, stack.ItemId}] += stack.Quantity;
  OnDrop(stack, net::Position(player.Actor->Position()));
}

int32_t PlayerItems::GetSpecialEquipmentId(const Player& player) {
  const Stack relic = Backpack(*player.Detail->Inventory).Equipped(EquipmentSubType::Special);
  return relic ? relic->ItemId : 0;
}

}  // namespace battle::server
