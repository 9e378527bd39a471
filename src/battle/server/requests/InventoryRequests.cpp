/*
 * Checks what players ask to do with their items and passes valid requests on. Dropping, equipping
 * and unequipping are carried out by PlayerItems, while moving and sorting change the backpack
 * here and are answered to the sender. Using an item is the longest path: it is checked, may wait
 * in Interactions for the item's delay, and then ends in Use, which takes the item and applies its
 * effect. Backpack is a wrapper made anew for each call; the lasting state is in the player's
 * inventory and in the two cooldown maps.
 */
#include "battle/server/requests/InventoryRequests.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/server/players/Interactions.h"
#include "battle/server/requests/PlayerItems.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Time.h"
#include "net/protocol/MessageIds.h"

namespace battle::server {

using net::InventorySource;
using Leaving = PlayerItems::Leaving;
using Message = net::Inventory::MessageId;
using Stack = Backpack::Stack;

InventoryRequests::InventoryRequests(const Roster& roster, PlayerItems& items,
                                     Interactions& interactions)
    : m_Roster(roster),
      m_Items(items),
      m_Interactions(interactions),
      m_Inventory(roster, net::VornUdpRakNetSystemId::InventorySystem) {
  using Self = InventoryRequests;
  m_Inventory.Listen(Message::UseItemRequest, this, &Self::OnInventoryUseItemRequest);
  m_Inventory.Listen(Message::DropItemRequest, this, &Self::OnInventoryDropItemRequest);
  m_Inventory.Listen(Message::MoveItemRequest, this, &Self::OnInventoryMoveItemRequest);
  // Sorting is open to everybody, and its handler does not ask whether the sender stands.
  m_Inventory.Listen(Message::SortItemRequest, this, &Self::OnInventorySortItemRequest,
                     PlayerChannel::From::Everybody);
  m_Inventory.Listen(Message::EquipItemRequest, this, &Self::OnInventoryEquipItemRequest);
  m_Inventory.Listen(Message::UnequipItemRequest, this, &Self::OnInventoryUnequipItemRequest);
}

// Lowers the cooldowns stored in the stacks. The limit in m_ReadyAt is a point in time and needs
// no update.
void InventoryRequests::CoolDown(float seconds) {
  for (const auto& [userId, inventory] : m_ItemUsers) Backpack(*inventory).CoolDown(seconds);
}

void InventoryRequests::OnInventoryUseItemRequest(const net::UseItemRequest& request,
                                                  const Player& sender) {
  const Stack stack = Backpack(*sender.Detail->Inventory).At(request.Source, request.SlotId);
  if (!stack || stack->ItemType != net::ItemGroupType::Item || stack->Cooldown > 0) return;
  // Catches a second stack of the same item. With a cooldown of 10 used at time 100, any stack of
  // it is refused at 105 and accepted from 110 on. An item not used before gets a new entry of 0
  // here, which does not block it.
  if (m_ReadyAt[{sender.UserId, stack->ItemId}] > engine::Time::Now()) return;
  if (!sender.CanAct() || m_Interactions.IsInteracting(sender.UserId)) return;
  const auto item = data::FindRow<data::Item>(stack->ItemId);
  const CharacterRef target = m_Roster.GetUserActor(request.TargetUid);
  // A target is optional: an id without an actor passes here, but an actor that is found must be
  // in the sender's party.
  if (!item || (target && target->PartyId() != sender.Actor->PartyId())) return;

  // May run long after this handler has returned, so the player, the stack and the item are
  // captured by copy. The target id is copied out of the request for the same reason.
  const auto use = [=, this, targetId = request.TargetUid] {
    Use(sender, stack, item->CooldownTime, targetId);
  };
  // The use ends if the stack gets smaller in the meantime, because something was dropped, sold or
  // stolen.
  const auto isInVain = [=, quantity = stack->Quantity] {
    // quantity is the size at the start. If 5 were there and 2 are dropped, 3 is less than 5 and
    // the use ends; a stack that grows does not disturb it.
    return !Backpack(*sender.Detail->Inventory).Holds(stack) || stack->Quantity < quantity ||
           Interactions::IsRescueInVain(sender, target);
  };
  // Items without a delay skip the interaction and its start message, but the same condition is
  // tested once before the use.
  if (item->DelayTime <= 0) {
    if (!isInVain()) use();
    return;
  }
  // The start is announced only once the interaction is accepted, so others do not see a use that
  // never began.
  if (!m_Interactions.StartInteract(sender.UserId, item->DelayTime, use, isInVain,
                                    request.TargetUid)) {
    return;
  }
  net::StartUseItemBroadcast broadcast;
  broadcast.UserId = sender.UserId;
  broadcast.TargetUid = request.TargetUid;
  broadcast.DelayTime = item->DelayTime;
  m_Inventory.SendToPerceivers(Message::StartUseItemBroadcast, *sender.Actor, broadcast);
}

// Both ways of using an item end here, after the checks. The item is taken before its effect is
// applied. The Shared keeps the stack alive even if its last item was taken, so it can still be
// changed and sent below.
void InventoryRequests::Use(const Player& player, const Stack& stack, float cooldown,
                            int32_t targetId) {
  Backpack(*player.Detail->Inventory).Take(stack, 1);
  // Two cooldowns are set: this one belongs to the stack and is counted down by CoolDown, the one
  // in m_ReadyAt covers other stacks of the same item.
  stack->Cooldown = cooldown;
  m_ReadyAt[{player.UserId, stack->ItemId}] = engine::Time::Now() + cooldown;
  // Enters the user for CoolDown; without this the cooldown of the stack would not go down.
  m_ItemUsers[player.UserId] = player.Detail->Inventory;
  CombatSystem::I().ApplyItem(stack->ItemId, player.Actor, {}, targetId);
  net::FinishUseItemBroadcast broadcast;
  broadcast.UserId = player.UserId;
  broadcast.Item = stack;
  m_Inventory.SendToPerceivers(Message::FinishUseItemBroadcast, *player.Actor, broadcast);
  ++player.Actor->Dynamic().UseItemAmount[stack->ItemId];
}

void InventoryRequests::OnInventoryDropItemRequest(const net::DropItemRequest& request,
                                                   const Player& sender) {
  if (!sender.IsStanding()) return;
  // SlotId has two meanings: for worn equipment it is the kind of equipment, otherwise the slot in
  // the chosen list.
  const bool isWorn = request.InventorySource == InventorySource::Equipment;
  const auto place = net::EquipmentSubType(request.SlotId);
  const Backpack backpack(*sender.Detail->Inventory);
  const Stack stack =
      isWorn ? backpack.Equipped(place) : backpack.At(request.InventorySource, request.SlotId);
  // The slot may have got another item since the player has chosen.
  if (!stack || stack->ItemId != request.ItemId) return;
  // The requested quantity plays no part for something worn.
  if (isWorn) return m_Items.Unequip(sender, place, Leaving::OntoMap, false);
  m_Items.Drop(sender, stack, request.Quantity);
}

void InventoryRequests::OnInventoryMoveItemRequest(const net::MoveItemRequest& request,
                                                   const Player& sender) {
  Backpack backpack(*sender.Detail->Inventory);
  const Stack stack =
      request.Item ? backpack.At(request.Item->Source, request.Item->SlotId) : nullptr;
  // A move within the same list is ignored without an answer; changing places is what the sort
  // request is for.
  if (!sender.IsStanding() || !stack || stack->Source == request.Source) return;
  // Materials that a player has at the end are added to the account.
  const bool isMaterial = stack->ItemType == net::ItemGroupType::Material;
  if (request.Source == InventorySource::Material && !isMaterial) return;

  const Backpack::SlotList target = backpack.ListOf(request.Source);
  const int32_t room =
      InventoryHelper::GetUnlockCapacity(*sender.Detail->Inventory, request.Source);
  net::MoveItemResponse response;
  // Full is the answer until the move succeeds. It is also sent if the chosen source has no list.
  response.Code = net::InventoryResponseCode::InventoryFull;
  // Tested before the stack is added: with room for 10, a list of 9 takes it and a list of 10 does
  // not.
  if (target && target.Count() < room) {
    response.Code = net::InventoryResponseCode::Success;
    response.OldItem = stack;
    // The clone goes into the new list while OldItem keeps the original object, so what happens to
    // the clone there does not show in OldItem. The client can tell from the pair what moved
    // where.
    response.Item = stack.Clone();
    backpack.Remove(stack);
    backpack.Append(request.Source, response.Item);
  }
  m_Inventory.Send(Message::MoveItemResponse, sender.UserId, response);
}

void InventoryRequests::OnInventorySortItemRequest(const net::SortItemRequest& request,
                                                   const Player& sender) {
  net::SortItemResponse response;
  // A swap that fails is answered too, with Success set to false.
  response.Success = Backpack(*sender.Detail->Inventory).Swap(request.SlotID1, request.SlotID2);
  m_Inventory.Send(Message::SortItemResponse, sender.UserId, response);
}

void InventoryRequests::OnInventoryEquipItemRequest(const net::EquipItemRequest& request,
                                                    const Player& sender) {
  const Stack stack = Backpack(*sender.Detail->Inventory).At(request.Source, request.SlotId);
  // A slot that is empty or a sender who is not standing ends the request without an answer.
  if (stack && sender.IsStanding()) m_Items.Equip(sender, stack);
}

void InventoryRequests::OnInventoryUnequipItemRequest(const net::UnequipItemRequest& request,
                                                      const Player& sender) {
  if (!sender.IsStanding()) return;
  // DropOnly sends the piece to the map, otherwise it is meant for the backpack.
  m_Items.Unequip(sender, request.SubType,
                  request.DropOnly ? Leaving::OntoMap : Leaving::IntoBackpack, false);
}

}  // namespace battle::server
