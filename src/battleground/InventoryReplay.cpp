/*
 * Feeds the server's inventory messages into OwnInventory and carries the resulting changes on to
 * the character and to the cached user record. Pickups and finished item use pass through this
 * class, since they depend on who is meant or are shown for other users too. Answers about moving,
 * dropping, equipping, unequipping and sorting go straight to the inventory. Its events then lead
 * back here: equipment goes on to MatchCharacters::Wear, and new contents or money are written to
 * the record.
 */
#include "battleground/InventoryReplay.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/BattleLink.h"
#include "battle/client/items/OwnInventory.h"
#include "battleground/ActorEffects.h"
#include "battleground/ClassChange.h"
#include "battleground/MatchCharacters.h"
#include "battleground/MatchState.h"
#include "data/cache/VornUserCache.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/player/UserFullDetail.h"
#include "online/analytics/VornGameAnalytics.h"

namespace battleground {

using battle::client::Listen;
using battle::client::OwnInventory;
using net::EquipmentSubType;

InventoryReplay::InventoryReplay(OwnInventory& inventory, MatchCharacters& characters)
    : m_Inventory(inventory), m_Characters(characters) {
  using Manager = net::Inventory::ClientManager;
  using Id = net::Inventory::MessageId;
  Listen<Manager>(Id::PickupItemResponse, this, &InventoryReplay::OnInventoryPickupItemResponse);
  Listen<Manager>(Id::PickupCurrencyResponse, this,
                  &InventoryReplay::OnInventoryPickupCurrencyResponse);
  Listen<Manager>(Id::FinishUseItemBroadcast, this,
                  &InventoryReplay::OnInventoryFinishUseItemBroadcast);
  Listen<Manager>(Id::MoveItemResponse, &inventory, &OwnInventory::OnInventoryMoveItemResponse);
  Listen<Manager>(Id::DropItemResponse, &inventory, &OwnInventory::OnInventoryDropItemResponse);
  Listen<Manager>(Id::EquipItemResponse, &inventory, &OwnInventory::OnInventoryEquipItemResponse);
  Listen<Manager>(Id::UnequipItemResponse, &inventory,
                  &OwnInventory::OnInventoryUnequipItemResponse);
  Listen<Manager>(Id::SortItemResponse, &inventory, &OwnInventory::OnInventorySortItemResponse);

  inventory.OnEquipmentChanged.Add(this, &InventoryReplay::OnEquipmentChanged);
  inventory.OnChanged.Add(this, &InventoryReplay::UpdateActorInventory);
  // The amount in the event is not needed, because UpdateActorInventory reads the current sum
  // itself.
  inventory.OnMoneyChanged.Add(this, [this](int32_t) { UpdateActorInventory(); });
  inventory.OnDropped.Add(this, &online::VornGameAnalytics::CombatDropItem);
}

void InventoryReplay::LoadInventory(const net::UserFullDetail& detail) {
  // A copy, because loading makes the record share the inventory's own lists.
  const net::InventoryData received = *detail.Inventory;
  m_Inventory.LoadInventory(received);
  // During sparring the capacity is not set here. Otherwise it comes from the unlocked backpack
  // capacity and the weapon's cart slots, and a WeaponId without equipment data counts as 0 cart
  // slots.
  if (!MatchState::IsSparring(data::UserCache()->TimeState)) {
    const auto weapon = battle::InventoryHelper::GetEquipment(detail.WeaponId);
    m_Inventory.SetCapacity(received.BackpackUnlockCapacity, weapon ? CartSlotsOf(*weapon) : 0);
  }
}

void InventoryReplay::OnInventoryPickupItemResponse(const net::PickupItemResponse& response) {
  const battle::CharacterRef self = battle::LocalCharacter();
  // A pickup is ignored only if the local character exists and is dead. Without a character it
  // still counts, so items that arrive before the actor has loaded are kept.
  if (!self || !self->GetIsDead()) m_Inventory.OnInventoryPickupItemResponse(response);
}

void InventoryReplay::OnInventoryPickupCurrencyResponse(
    const net::PickupCurrencyResponse& response) {
  // Only the user's own money reaches the inventory, but the collecting is shown for other users
  // as well.
  if (response.UserId == data::UserCache()->UserId())
    m_Inventory.OnInventoryPickupCurrencyResponse(response);
  ShowMoneyCollected(response);
}

void InventoryReplay::OnInventoryFinishUseItemBroadcast(const net::FinishUseItemBroadcast& record) {
  const battle::CharacterRef user = battle::FindCharacter(record.UserId);
  if (!user || !record.Item) return;
  // The statistics and the inventory concern the local player alone, while the effect below is
  // shown for whoever is in view.
  if (battle::IsLocalCharacter(*user)) {
    online::VornGameAnalytics::CombatUseItem(record.Item->ItemId);
    m_Inventory.OnInventoryFinishUseItem(*record.Item);
  }
  ShowItemUse(*user, record.Item->ItemId);
}

// Wear comes first and also covers taking off, whereas the sound is played only for putting on.
void InventoryReplay::OnEquipmentChanged(EquipmentSubType place, int32_t itemId, bool isEquipped) {
  m_Characters.Wear(data::UserCache()->UserId(), place, itemId, isEquipped);
  // A weapon is heard with the change of class that follows.
  const auto item = battle::InventoryHelper::GetEquipment(itemId);
  if (item && isEquipped && place != EquipmentSubType::Weapon) PlayItemSound(item->AssetPath);
}

// Needed for skills that cost money or items, because they read the character's record.
void InventoryReplay::UpdateActorInventory() {
  // Whole lists are assigned and not single changes, so a call that finds no record yet is made
  // good by the next one.
  const auto& detail = data::UserCache()->FullDetail();
  if (!detail) return;
  detail->Inventory->BackpackList = m_Inventory.BackpackItemList;
  detail->Inventory->BackpackMaterialList = m_Inventory.BackpackMaterialList;
  detail->Inventory->Currency = m_Inventory.Money();
}

}  // namespace battleground
