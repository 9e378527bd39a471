#include "battle/client/items/ItemRequests.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/PlayerCommands.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/OwnInventory.h"
#include "battle/client/items/VornCooldownManager.h"
#include "battle/skills/data/VornSkillManager.h"
#include "data/cache/VornUserCache.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SkillTables.h"
#include "engine/core/Time.h"
#include "engine/math/Vector2.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"

namespace battle::client {
namespace {

constexpr double SecondsToAnswer = 0.5;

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
    if (nearest && distance >= nearestDistance) continue;
    nearest = mate;
    nearestDistance = distance;
  }
  return nearest;
}

}  // namespace

ItemRequests::ItemRequests(OwnInventory& inventory) : m_Inventory(inventory) {
  inventory.OnWantsEquip = {this, &ItemRequests::OnInventoryEquipItem};
  inventory.OnWantsDrop = [self = Ref(this)](Slot item) {
    if (self) self->OnInventoryDropItem(item, 0);
  };
}

void ItemRequests::OnInventoryUseItem(Slot item) {
  const CharacterRef self = LocalCharacter();
  if (!self || !self->IsReady()) return;
  if (VornCooldownManager::I().GetCurrentItemCooldownById(item->ItemId) > 0) return;
  const auto row = InventoryHelper::GetItem(item->ItemId);
  if (!row) return;

  net::UseItemRequest request;
  request.Source = item->Source;
  request.SlotId = FutureSlotOf(item);
  if (request.SlotId < 0) return;
  if (Revives(*row)) {
    const ActorRef mate = FindNearestActorOnIncapacitated(*self);
    if (!mate) {
      self->OnInvalidTarget();
      return;
    }
    request.TargetUid = mate->UID();
  }
  if (row->DelayTime > 0) {
    OnTimedUse();
  } else {
    NoteUse(item);
  }
  PlayerCommands::Current()->UseItem(request);
  OnUse(item);
}

int32_t ItemRequests::FutureSlotOf(const Slot& item) {
  if (!m_Inventory.BackpackItemList.Contains(item)) return -1;
  std::erase_if(m_Leaving, [this](const Leaving& each) {
    return each.Until < engine::Time::UnscaledNow() ||
           !m_Inventory.BackpackItemList.Contains(each.Item);
  });
  if (std::ranges::find(m_Leaving, item, &Leaving::Item) != m_Leaving.end()) return -1;
  return item->SlotId - int32_t(std::ranges::count_if(m_Leaving, [&](const Leaving& each) {
           return each.Item->SlotId < item->SlotId;
         }));
}

void ItemRequests::NoteUse(const Slot& item) {
  if (item->Quantity <= 1)
    m_Leaving.push_back({item, engine::Time::UnscaledNow() + SecondsToAnswer});
}

void ItemRequests::OnInventoryEquipItem(Slot item) {
  net::EquipItemRequest request;
  request.Source = item->Source;
  request.SlotId = FutureSlotOf(item);
  if (request.SlotId < 0) return;
  NoteUse(item);
  PlayerCommands::Current()->EquipItem(request);
}

void ItemRequests::OnInventoryUnEquipItem(Slot item) {
  const auto description = InventoryHelper::GetData(*item);
  if (!description) return;
  net::UnequipItemRequest request;
  request.SubType = description->SubType;
  PlayerCommands::Current()->UnequipItem(request);
}

void ItemRequests::OnInventoryDropItem(Slot item, int quantity) {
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
}

void ItemRequests::OnInventoryMoveItem(Slot item) {
  using enum net::InventorySource;
  net::MoveItemRequest request;
  request.Source = item->Source == Backpack ? Cart : Backpack;
  request.Item = item;
  PlayerCommands::Current()->MoveItem(request);
}

void ItemRequests::OnInventorySortItem(int first, int second) {
  net::SortItemRequest request;
  request.SlotID1 = first;
  request.SlotID2 = second;
  m_Inventory.ExpectSwap(first, second);
  PlayerCommands::Current()->SortItem(request);
}

}  // namespace battle::client
