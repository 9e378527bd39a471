/*
 * Turns item actions into commands and sends them one at a time from a queue. Adding a request
 * tries to send it at once, and the update of each frame tries again. A sent request is followed
 * by a swap, often an empty one, and the queue rests until the inventory has seen that swap's
 * answer. Unequipping and dropping worn gear skip the queue, as they name a place on the body,
 * which does not shift when stacks go.
 */
#include "battle/client/items/ItemRequests.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/PlayerCommands.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/BattleLink.h"
#include "battle/client/items/OwnInventory.h"
#include "battle/client/items/VornCooldownManager.h"
#include "battle/skills/data/VornSkillManager.h"
#include "data/cache/VornUserCache.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SkillTables.h"
#include "engine/math/Vector2.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"

namespace battle::client {
namespace {

constexpr float LastMoment = 0.5F;  // seconds, on the server

bool Revives(const data::Item& item) {
  return std::ranges::any_of(item.Effects, [](const auto& itemEffect) {
    const auto effect = VornSkillManager::GetEffectData(itemEffect->EffectId);
    return effect && effect->Key == data::EffectKey::Resurrection;
  });
}

ActorRef FindNearestActorOnIncapacitated(const VornActorBase& self) {
  ActorRef nearest;
  float nearestDistance = 0;
  for (const auto& entry : data::UserCache()->ActorOnIncapacitatedList) {
    const ActorRef mate = entry.As<VornActorBase>();
    if (!mate) continue;
    const float distance = engine::Distance(mate->Position(), self.Position());
    // The distance counts only once a mate has been found. On a tie the earlier entry stays.
    if (nearest && distance >= nearestDistance) continue;
    nearest = mate;
    nearestDistance = distance;
  }
  return nearest;
}

}  // namespace

ItemRequests::ItemRequests(OwnInventory& inventory) : m_Inventory(inventory) {
  inventory.OnWantsEquip = {this, &ItemRequests::OnInventoryEquipItem};
  // The lambda supplies the quantity that the callback lacks: 0, for the whole stack.
  inventory.OnWantsDrop = [self = Ref(this)](Slot item) {
    if (self) self->OnInventoryDropItem(item, 0);
  };
}

void ItemRequests::OnInventoryUseItem(Slot item) {
  const CharacterRef self = LocalCharacter();
  // Any value from SecondsBusy refuses the use, even one of 0 seconds. Only an empty optional
  // means that the character is free.
  if (!self || !self->IsReady() || SecondsBusy()) return;
  if (VornCooldownManager::I().GetCurrentItemCooldownById(item->ItemId) > 0) return;
  const auto row = InventoryHelper::GetItem(item->ItemId);
  if (!row) return;
  // It cools down after its first use.
  const auto usesItem = [&](const Request& other) { return other.IsUse && other.Item == item; };
  // The cooldown starts when the answer arrives, so a second tap before that would still pass the
  // check above. Hence the queue is searched as well.
  if (std::ranges::any_of(m_Requests, usesItem)) return;

  net::UseItemRequest request;
  request.Source = item->Source;
  if (Revives(*row)) {
    const ActorRef mate = FindNearestActorOnIncapacitated(*self);
    if (!mate) {
      self->OnInvalidTarget();
      return;
    }
    // The target is settled at the tap and kept, however long the request waits.
    request.TargetUid = mate->UID();
  }
  // This comes before Add, which may send at once and so raise OnTimedUse within the call.
  OnUse(item);
  Add({item, true, [=, this, takesTime = row->DelayTime > 0]() mutable {
         if (takesTime) OnTimedUse();
         // The slot is read when the request is sent, because it may have changed while waiting.
         // If the item was tapped in slot 4 and the stack in slot 2 has gone since, the request
         // must name slot 3.
         request.SlotId = item->SlotId;
         PlayerCommands::Current()->UseItem(request);
       }});
}

void ItemRequests::OnInventoryEquipItem(Slot item) {
  Add({item, false, [item] {
         net::EquipItemRequest request;
         request.Source = item->Source;
         request.SlotId = item->SlotId;
         PlayerCommands::Current()->EquipItem(request);
       }});
}

void ItemRequests::OnInventoryUnEquipItem(Slot item) {
  const auto description = InventoryHelper::GetData(*item);
  if (!description) return;
  net::UnequipItemRequest request;
  request.SubType = description->SubType;
  PlayerCommands::Current()->UnequipItem(request);
}

void ItemRequests::OnInventoryDropItem(Slot item, int quantity) {
  const auto drop = [item, quantity] {
    // A number too large for its field would be cut and name something else: slot 256 would become
    // slot 0. Then nothing is sent. The check runs at sending time, as the slot can change until
    // then.
    const bool fitsTheWire = std::in_range<uint8_t>(item->SlotId) &&
                             std::in_range<uint8_t>(quantity) &&
                             std::in_range<uint16_t>(item->ItemId);
    if (!fitsTheWire) return;
    net::DropItemRequest request;
    request.InventorySource = item->Source;
    request.ItemGroupType = item->ItemType;
    request.ItemId = uint16_t(item->ItemId);
    request.SlotId = uint8_t(item->SlotId);
    request.Quantity = uint8_t(quantity);
    PlayerCommands::Current()->DropItem(request);
  };
  if (item->Source == net::InventorySource::Equipment) {
    // The inventory ignores the drop answer for worn gear, so its event is raised here.
    m_Inventory.OnDropped(item->ItemId);
    return drop();
  }
  Add({item, false, drop});
}

void ItemRequests::OnInventoryMoveItem(Slot item) {
  Add({item, false, [item] {
         using enum net::InventorySource;
         net::MoveItemRequest request;
         request.Source = item->Source == Backpack ? Cart : Backpack;
         request.Item = item;
         PlayerCommands::Current()->MoveItem(request);
       }});
}

void ItemRequests::OnInventorySortItem(int first, int second) {
  const auto& backpack = m_Inventory.BackpackItemList;
  // Keeps the two records instead of their indexes, which may be out of date when the turn comes.
  // Update checks that the first is still held, and the lambda checks the second.
  Add({backpack[first], false, [this, item = backpack[first], other = backpack[second]] {
         if (m_Inventory.Holds(other)) Swap(item->SlotId, other->SlotId);
       }});
}

void ItemRequests::Swap(int first, int second) {
  net::SortItemRequest request;
  request.SlotID1 = first;
  request.SlotID2 = second;
  // This must come before the command. An offline match answers within the call, and the answer
  // would find no swap to carry out.
  m_Inventory.ExpectSwap(first, second);
  PlayerCommands::Current()->SortItem(request);
}

void ItemRequests::Add(Request request) {
  m_Requests.push_back(std::move(request));
  Update();
}

void ItemRequests::Update() {
  // Slots move at the end of a timed use. The client notices it late, and a request takes a while.
  const std::optional<float> left = SecondsBusy();
  // With a round trip of 0.1 seconds, requests are held back once less than 0.6 seconds are left.
  // Earlier in a timed use they still go out.
  if (left && *left < LastMoment + SecondsOfRoundTrip()) return;
  // Online this sends one request and stops, as the swap after it is still open. Offline the
  // answer is already there, so the loop can empty the whole queue.
  while (!m_Requests.empty() && !m_Inventory.IsSwapping()) {
    if (std::exchange(m_IsFirstSent, false)) m_Requests.pop_front();
    if (m_Requests.empty()) return;
    // Set before the checks below, so that the next pass also removes a request that they skip.
    m_IsFirstSent = true;
    // A copy, because an offline match answers within the call.
    const Request next = m_Requests.front();
    if (next.Item && !m_Inventory.Holds(next.Item)) continue;
    // A use whose turn comes while the character is busy is discarded, not kept for later.
    if (next.IsUse && SecondsBusy()) continue;
    next.Send();
    // Refusals are silent, but a swap is always answered, even one of nothing. As answers keep
    // their order, everything before it has been decided then.
    if (!m_Inventory.IsSwapping()) Swap(-1, -1);
  }
}

}  // namespace battle::client
