/*
 * Carries out the local player's requests on the device and answers through the same inventory,
 * spawn and character handlers that take the network's messages. Search, box and loot requests are
 * answered through Later, after the request has returned, while inventory requests are handled at
 * once. m_Backpack finds the stack in a slot and m_Carrier moves it. What the carrier reports
 * comes back through OwnCarrier, which passes it to the inventory, drops things on the map with
 * Spawn, and changes the class when a weapon is wielded.
 */
#include "tutorial/offline/LocalCommands.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorRescue.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/OwnInventory.h"
#include "battle/client/items/VornCooldownManager.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/client/spawns/VornSpawnObject.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "battleground/ActorEffects.h"
#include "battleground/MatchCharacters.h"
#include "battleground/hud/ControlsHud.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "ui/hud/controls/VornLayerInteract.h"

namespace tutorial {

using battle::Backpack;
using battle::CharacterRef;
using battle::InventoryHelper;
using battle::LocalCharacter;
using battle::VornSpawnerSystem;
using battle::client::VornSpawnManager;
using engine::New;
using framework::ObjectType;
using net::EquipmentSubType;
using Leaving = battle::Carrier::Leaving;
using net::ItemGroupType;

namespace {

constexpr float LastStep = 0.1F;  // metres until the character has come to rest

// Sorts a thing on the map into its inventory group: equipment is either a weapon or wearable, and
// an item is a material unless its type is Usable.
ItemGroupType GroupOf(const net::SpawnData& thing) {
  if (thing.ObjectType == ObjectType::Equipment) {
    const bool isWeapon =
        InventoryHelper::GetEquipment(thing.ID)->SubType == EquipmentSubType::Weapon;
    return isWeapon ? ItemGroupType::Weapon : ItemGroupType::Equipment;
  }
  const bool isUsable = VornSpawnerSystem::LoadItem(thing.ID)->Type == net::ItemType::Usable;
  return isUsable ? ItemGroupType::Item : ItemGroupType::Material;
}

}  // namespace

void LocalCommands::Spawn(ObjectType type, int32_t id, int32_t quantity, engine::Vector3 position) {
  const auto thing = New<net::SpawnData>();
  thing->ID = id;
  // Search, box and loot requests name a thing by this UID, so each spawned thing needs its own,
  // even when two share the same ID.
  thing->UID = framework::ZarnFramework::GetSystem<VornSpawnerSystem>()->InstanceUniqueID();
  thing->ObjectType = type;
  thing->DropItemType =
      type == ObjectType::Reward ? net::ZarnDropItemType::RewardBox : net::ZarnDropItemType::Item;
  thing->Position = New<net::Position>(position);
  thing->Rotation = 180;
  thing->Quantity = quantity;
  thing->AlwaysActive = true;
  VornSpawnManager::I().DoSpawnObject({thing});
}

// Runs the answer on the host's timer, and drops it if this object has gone in the meantime.
// Answers may therefore capture this without a check of their own.
void LocalCommands::Later(float seconds, std::function<void()> answer) {
  m_Host.CallAfter(seconds, [self = engine::Ref(this), answer = std::move(answer)] {
    if (self) answer();
  });
}

void LocalCommands::ChangeClass(int32_t weaponId) {
  // Wielding a weapon of the kind already in use would otherwise repeat the whole class change.
  if (LocalCharacter()->UserDetail->WeaponId == weaponId) return;
  net::ChangeClassBroadcast change;
  change.UserId = LocalCharacter()->UID();
  change.WeaponId = weaponId;
  m_Characters.OnChangeClassBroadcast(change);
}

// Starts the interaction, enters the rescuer in the mate's list and fixes place and end time. With
// a RescueTime of 5 s begun at 100 s, ContinueRescue checks until 105 s. A target that can't be
// found is ended by the first check, which also interrupts the interaction.
void LocalCommands::Rescue(int32_t targetUid) {
  const float seconds = data::GameConfigModel::I().RescueTime;
  m_Controls.LayerInteract()->StartInteract(LocalCharacter(), seconds,
                                            data::AnimationType::Interact);
  if (const CharacterRef mate = battle::FindCharacter(targetUid)) {
    mate->ActorStatistics().RescuerDict.insert(LocalCharacter()->UID());
  }
  ContinueRescue(targetUid, LocalCharacter()->Position(), engine::Time::Now() + seconds);
}

// As in a match, the rescuer has to stay there.
void LocalCommands::ContinueRescue(int32_t targetUid, engine::Vector3 place, double endsAt) {
  const CharacterRef rescuer = LocalCharacter();
  const CharacterRef mate = battle::FindCharacter(targetUid);
  // Checked anew on each round: the mate must still exist and be incapacitated, and the rescuer
  // must stay within reach and near the starting place. A slide of 0.05 m is tolerated, one of 0.2
  // m breaks the rescue off. The test for the mate comes first because the later ones use it.
  const bool isInVain =
      !mate || !mate->GetIsIncapacitated() || Distance(rescuer->Position(), place) > LastStep ||
      Distance(rescuer->Position(), mate->Position()) > battle::VornActorRescue::Reach;
  if (!isInVain && engine::Time::Now() < endsAt)
    return Later(0, [=, this] { ContinueRescue(targetUid, place, endsAt); });
  // Success and failure both pass through here, so the interaction and the rescuer's entry are
  // cleared in either case. The rescue itself is applied only after that.
  m_Controls.LayerInteract()->Interrupt(rescuer, true);
  if (mate) mate->ActorStatistics().RescuerDict.erase(rescuer->UID());
  if (!isInVain) mate->ApplyRescue(rescuer, 0);
}

void LocalCommands::SearchItems(const net::PlayerSearchItemRequest& request) {
  Later(0, [asked = request.Items] {
    const auto found = engine::List<engine::Shared<net::ItemSearchResponse>>::New();
    for (const auto& each : asked) {
      const auto thing = VornSpawnManager::I().FindSpawnObject(each->UID);
      // The thing may have been looted since the player asked, so it is left out of the answer.
      if (!thing) continue;
      const auto entry = New<net::ItemSearchResponse>();
      const ItemGroupType group = GroupOf(*thing->Data());
      entry->UID = each->UID;
      entry->Id = thing->Data()->ID;
      // The search result knows materials only as items. LootItem calls GroupOf itself and so
      // keeps the difference for the backpack.
      entry->ItemGroupType = group == ItemGroupType::Material ? ItemGroupType::Item : group;
      entry->Quantity = thing->Data()->Quantity;
      entry->ParentUID = -1;
      found.Add(entry);
    }
    // If none of the things is left, no answer is sent.
    if (found.Count() > 0) VornSpawnManager::I().OnSearchItems(found);
  });
}

void LocalCommands::OpenBox(const net::ItemSearchRequest& request) {
  Later(0, [uid = request.UID] {
    const auto box = VornSpawnManager::I().FindSpawnObject(uid);
    // A box is activated only once, but the end of opening is reported in any case, also for a box
    // that is gone, so that whoever waits for it can go on.
    if (box && !box->IsOpened()) box->ActiveBox();
    VornSpawnManager::I().OnFinishOpeningBox(uid);
  });
}

void LocalCommands::LootItem(const net::PlayerLootItemRequest& request) {
  Later(0, [this, uid = request.UID] {
    const auto object = VornSpawnManager::I().FindSpawnObject(uid);
    // Of two requests for the same thing, the second finds nothing once the first has removed it,
    // so the loot isn't doubled.
    if (!object) return;
    // Fetched before DoLootItem, because the pickup still needs the id, group and quantity after
    // the object has been looted.
    const auto thing = object->Data();
    VornSpawnManager::I().DoLootItem(uid, thing->ID, thing->ObjectType, 0);
    PickupItem(thing->ID, GroupOf(*thing), thing->Quantity);
  });
}

void LocalCommands::PickupItem(int32_t itemId, ItemGroupType group, int32_t quantity) {
  // The carrier works on its own record of the capacity, which is brought up to date before each
  // pickup.
  m_Carried.BackpackUnlockCapacity = m_Inventory.Capacity();
  m_Carrier.PickUp({net::InventorySource::Backpack, 0, itemId, group, quantity, 0},
                   LocalCharacter()->Static().ItemMaxStack);
  OnLooted(itemId);
}

void LocalCommands::UseItem(const net::UseItemRequest& request) {
  const Stack stack = m_Backpack.At(request.Source, request.SlotId);
  // Only stacks of the Item group can be used; an empty slot, a material or equipment ends the
  // request without an effect.
  if (!stack || stack->ItemType != ItemGroupType::Item) return;
  // While the item cools down, the request is ignored before anything is taken from the stack.
  if (battle::client::VornCooldownManager::I().GetCurrentItemCooldownById(stack->ItemId) > 0)
    return;
  m_Backpack.Take(stack, 1);
  battle::CombatSystem::I().ApplyItem(stack->ItemId, LocalCharacter(), {}, request.TargetUid);
  m_Inventory.OnInventoryFinishUseItem(*stack);
  battleground::ShowItemUse(*LocalCharacter(), stack->ItemId);
}

void LocalCommands::EquipItem(const net::EquipItemRequest& request) {
  if (const Stack stack = m_Backpack.At(request.Source, request.SlotId)) m_Carrier.Equip(stack);
}

void LocalCommands::UnequipItem(const net::UnequipItemRequest& request) {
  // DropOnly chooses where the piece goes: onto the map, or back into the backpack.
  m_Carrier.Unequip(request.SubType, request.DropOnly ? Leaving::OntoMap : Leaving::IntoBackpack,
                    false);
}

void LocalCommands::DropItem(const net::DropItemRequest& request) {
  // For worn equipment, SlotId holds the equipment's subtype instead of a backpack slot. The piece
  // leaves as a whole, so Quantity and IsSpawn play no part.
  if (request.InventorySource == net::InventorySource::Equipment) {
    return m_Carrier.Unequip(EquipmentSubType(request.SlotId), Leaving::OntoMap, false);
  }
  const Stack stack = m_Backpack.At(request.InventorySource, request.SlotId);
  if (stack) m_Carrier.Drop(stack, request.Quantity, request.IsSpawn);
}

void LocalCommands::SortItem(const net::SortItemRequest& request) {
  net::SortItemResponse response;
  // The response is sent even if the swap fails, with Success telling the inventory the outcome.
  response.Success = m_Backpack.Swap(request.SlotID1, request.SlotID2);
  m_Inventory.OnInventorySortItemResponse(response);
}

void LocalCommands::OwnCarrier::Answer(const net::PickupItemResponse& response) {
  m_Commands.m_Inventory.OnInventoryPickupItemResponse(response);
}

void LocalCommands::OwnCarrier::Answer(const net::EquipItemResponse& response) {
  m_Commands.m_Inventory.OnInventoryEquipItemResponse(response);
}

void LocalCommands::OwnCarrier::Answer(const net::UnequipItemResponse& response) {
  m_Commands.m_Inventory.OnInventoryUnequipItemResponse(response);
}

void LocalCommands::OwnCarrier::Answer(const net::DropItemResponse& response) {
  m_Commands.m_Inventory.OnInventoryDropItemResponse(response);
}

// Turns a stack that leaves the inventory into a thing at the player's feet. It passes through
// Spawn and gets a new UID, so it can be searched and looted like any other.
void LocalCommands::OwnCarrier::PutOnMap(const net::SlotData& stack) {
  Spawn(Backpack::IsWearable(stack.ItemType) ? ObjectType::Equipment : ObjectType::Item,
        stack.ItemId, stack.Quantity, LocalCharacter()->Position());
}

// The class depends on the weapon, so wielding one goes through the class change, which does
// nothing if the weapon id stays the same.
void LocalCommands::OwnCarrier::Wield(int32_t weaponId) {
  m_Commands.ChangeClass(weaponId);
}

}  // namespace tutorial
