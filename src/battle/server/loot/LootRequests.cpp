/*
 * Answers what players ask about things on the map: taking one, opening a box or backpack, and
 * looking at what is near. The constructor registers the handlers, and they get the thing through
 * FindInReach, which gives none if the looter may not touch it. GroupOf then decides from the data
 * tables whether it can be listed or taken. Items reach the inventory through the host, things on
 * the ground leave through the registry, and box contents fall through Drops. Announcements look
 * the place up in the map, so they go out before a thing is removed.
 */
#include "battle/server/loot/LootRequests.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/server/loot/Drops.h"
#include "battle/server/loot/SpawnRegistry.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/rewards/VornItemDistributionManager.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/spawn/SpawnRecords.h"

namespace battle::server {

using framework::ObjectType;
using net::ItemGroupType;
using net::ZarnDropItemType;
using net::ZarnSpecialDropType;
using MessageId = net::Spawn::MessageId;

namespace {

constexpr int MostSearchedAtOnce = 32;

// None if the thing has no row, or if its kind has no group.
std::optional<ItemGroupType> GroupOf(const InstanceData& thing) {
  // The kind picks the table and the row picks the group. An ID without a row falls through to the
  // end and yields none.
  if (thing.ObjectType == ObjectType::Equipment) {
    const auto row = VornSpawnerSystem::LoadEquipment(thing.ID);
    if (row)
      return row->SubType == net::EquipmentSubType::Weapon ? ItemGroupType::Weapon
                                                           : ItemGroupType::Equipment;
  } else if (thing.ObjectType == ObjectType::Item) {
    const auto row = VornSpawnerSystem::LoadItem(thing.ID);
    if (row)
      return row->Type == net::ItemType::Usable ? ItemGroupType::Item : ItemGroupType::Material;
  } else if (thing.ObjectType == ObjectType::Currency &&
             VornSpawnerSystem::LoadVirtualCurrency(thing.ID)) {
    return ItemGroupType::Currency;
  }
  return std::nullopt;
}

// None if the thing cannot be picked up.
Shared<net::SlotData> SlotOf(const InstanceData& thing) {
  const std::optional<ItemGroupType> group = GroupOf(thing);
  if (!group || group == ItemGroupType::Currency) return nullptr;
  // Slot data that the thing already carries is passed on, so its other fields survive; the
  // quantity, ID and group are set again from the thing. Equipment counts as one whatever its
  // quantity says.
  const auto slot = thing.SlotData ? thing.SlotData : engine::New<net::SlotData>();
  slot->Quantity = thing.ObjectType == ObjectType::Equipment ? 1 : thing.Quantity();
  slot->ItemId = thing.ID;
  slot->ItemType = *group;
  return slot;
}

void Describe(net::PlayerSearchItemResponse& response, const InstanceData& thing,
              int32_t parentUid) {
  const std::optional<ItemGroupType> group = GroupOf(thing);
  if (!group) return;
  const auto entry = engine::New<net::ItemSearchResponse>();
  entry->UID = thing.UID;
  entry->Id = thing.ID;
  // Materials are reported as plain items here, while SlotOf keeps the two groups apart for the
  // inventory.
  entry->ItemGroupType = group == ItemGroupType::Material ? ItemGroupType::Item : *group;
  entry->Quantity = thing.Quantity();
  entry->SpecialDropType = thing.SpecialDropType;
  entry->ParentUID = parentUid;
  response.Items.Add(entry);
  response.IsComplete = true;
}

net::PlayerLootItemBroadcast LootNotice(const InstanceData& thing, int32_t parentUid) {
  net::PlayerLootItemBroadcast notice;
  notice.UID = thing.UID;
  notice.ItemId = thing.ID;
  notice.ObjectType = thing.ObjectType;
  notice.SpecialDropType = thing.SpecialDropType;
  notice.ParentUid = parentUid;
  return notice;
}

}  // namespace

LootRequests::LootRequests(const Roster& roster, SpawnRegistry& registry, Drops& drops,
                           VornMapSystem& map, Ref<SpawnHost> host)
    : m_Registry(registry),
      m_Drops(drops),
      m_MapSystem(map),
      m_Host(host),
      m_Spawn(roster, net::VornUdpRakNetSystemId::SpawnSystem) {
  using Self = LootRequests;
  m_Spawn.Listen(MessageId::PlayerLootItemRequest, this, &Self::OnPlayerLootItemRequest);
  m_Spawn.Listen(MessageId::PlayerOpenBoxRequest, this, &Self::OnPlayerOpenBoxRequest);
  m_Spawn.Listen(MessageId::PlayerSearchItemRequest, this, &Self::OnPlayerSearchingItemRequest);
}

LootRequests::Instance LootRequests::FindInReach(const Player& looter, ObjectType objectType,
                                                 int32_t uid) const {
  const Instance thing = m_Registry.Find(objectType, uid);
  // The alive check comes before the owner check, so a dead player cannot collect even their own
  // things.
  if (!thing || !looter.IsAlive()) return nullptr;
  // An item that flies to its owner follows the owner anywhere, and is asked for only once.
  if (thing->Owner == ActorRef(looter.Actor)) return thing;
  return looter.CanReach(thing->Position()) ? thing : nullptr;
}

void LootRequests::OnPlayerLootItemRequest(const net::PlayerLootItemRequest& request,
                                           const Player& looter) {
  // An entry of a backpack is asked for with the backpack's UID as ParentUID and its own as UID.
  // The backpack is what has to be in reach; the entry is then looked up inside it.
  if (request.SpecialDropType == ZarnSpecialDropType::GenerateToDropList) {
    if (const Instance box = FindInReach(looter, ObjectType::Reward, request.ParentUID)) {
      LootFromBackpack(looter, *box, request.UID);
    }
  } else if (const Instance thing = FindInReach(looter, request.ObjectType, request.UID)) {
    LootFromGround(looter, thing);
  }
}

void LootRequests::LootFromGround(const Player& looter, const Instance& thing) {
  const Shared<net::SlotData> slot = SlotOf(*thing);
  // An item that flies to its owner passes others on the way.
  const bool isSomebodyElses = thing->Owner && thing->Owner != ActorRef(looter.Actor);
  if (!slot || isSomebodyElses) return;
  m_Host->GiveItem(looter.UserId, slot, false);
  // The announcement needs the thing's place in the map, and RemoveInstance takes it out, so the
  // removal comes last.
  AnnounceLoot(looter, LootNotice(*thing, 0), *thing);
  m_Registry.RemoveInstance(thing, true);
}

void LootRequests::LootFromBackpack(const Player& looter, InstanceData& box, int32_t entryUid) {
  const auto found = std::find_if(box.InstanceList.begin(), box.InstanceList.end(),
                                  [&](const Instance& entry) { return entry->UID == entryUid; });
  const Shared<net::SlotData> slot = found != box.InstanceList.end() ? SlotOf(**found) : nullptr;
  if (!slot) return;
  // The erase below invalidates the iterator, so the entry is held on its own for the notice and
  // the relic check.
  const Instance entry = *found;
  box.InstanceList.erase(found);
  m_Host->GiveItem(looter.UserId, slot, false);

  net::PlayerLootItemBroadcast notice = LootNotice(*entry, box.UID);
  notice.IsBoxEmpty = box.InstanceList.empty();
  AnnounceLoot(looter, notice, box);
  if (entry->ObjectType == ObjectType::Equipment && IsRelic(entry->ID)) {
    m_MapSystem.AlwaysActiveReward(box.UID, false);
  }
}

void LootRequests::AnnounceLoot(const Player& looter, const net::PlayerLootItemBroadcast& notice,
                                const InstanceData& place) {
  constexpr auto id = MessageId::PlayerLootItemBroadcast;
  // The looter gets the notice as a response, and is left out of the broadcasts below by address
  // so that it does not arrive twice.
  m_Spawn.Send(MessageId::PlayerLootItemResponse, looter.UserId, notice);
  // Everybody was informed of a relic and of the equipment that was dropped with it.
  if (m_MapSystem.IsAlwaysActive(GridKind::Equipment, place.UID)) {
    return m_Spawn.SendToAll(id, notice, looter.Address);
  }
  m_MapSystem.BroadcastDataInTheArea(m_Spawn.Manager(), id, notice, place.UID, place.ObjectType,
                                     looter.Address);
  // The spectators of the looter were left out together with the looter.
  m_Spawn.SendToSpectatorsOf(id, looter.UserId, notice);
}

void LootRequests::OnPlayerOpenBoxRequest(const net::ItemSearchRequest& request,
                                          const Player& looter) {
  const Instance box = FindInReach(looter, ObjectType::Reward, request.UID);
  if (!box) return;
  const float delay = VornSpawnerSystem::LoadReward(box->ID)->DelayTime;
  if (delay <= 0) return DoPlayerOpenBox(looter, box->UID);

  // The callback runs later, so it keeps the box's UID and a copy of the looter, and
  // DoPlayerOpenBox looks the box up again. A box that has been removed or is out of reach by then
  // is not opened. The Ref is tested because this object may be gone too.
  const auto open = [self = Ref(this), looter, uid = box->UID] {
    if (self) self->DoPlayerOpenBox(looter, uid);
  };
  // Another player may open the same box during the delay, and that ends this interaction.
  // ListBackpack does not set IsOpened, so looking into a backpack does not end it for others.
  const auto isInVain = [box] { return box->IsOpened; };
  if (!m_Host->StartInteract(looter.UserId, delay, open, isInVain)) return;
  net::PlayerStartOpenBoxBroadcast broadcast;
  broadcast.UserId = looter.UserId;
  broadcast.DelayTime = delay;
  m_Spawn.SendToAll(MessageId::PlayerStartOpenBoxBroadcast, broadcast);
}

void LootRequests::DoPlayerOpenBox(const Player& looter, int32_t boxUid) {
  const Instance box = FindInReach(looter, ObjectType::Reward, boxUid);
  if (!box) return;
  if (box->SpecialDropType == ZarnSpecialDropType::GenerateToDropList)
    return ListBackpack(looter, *box);

  net::PlayerFinishOpenBoxBroadcast broadcast;
  broadcast.UserId = looter.UserId;
  // A box that somebody else opened first gives an incomplete result with no UID set, and its
  // contents are not drawn again.
  broadcast.IsComplete = !box->IsOpened;
  if (broadcast.IsComplete) {
    Open(looter, *box);
    broadcast.UID = boxUid;
  }
  const bool isKnownToAll = box->DropItemType == ZarnDropItemType::AirDropBox ||
                            box->GetSpawnObjectPoint()->SpawnPoint().IsAlert ||
                            m_MapSystem.IsAlwaysActive(GridKind::Reward, boxUid);
  // Only a successful opening is told to everybody; a vain attempt stays with those in the area,
  // even for a box that is known to all.
  if (broadcast.IsComplete && isKnownToAll) {
    m_Spawn.SendToAll(MessageId::PlayerFinishOpenBoxBroadcast, broadcast);
  } else {
    m_MapSystem.BroadcastDataInTheArea(m_Spawn.Manager(), MessageId::PlayerFinishOpenBoxBroadcast,
                                       broadcast, boxUid, ObjectType::Reward);
  }
}

void LootRequests::ListBackpack(const Player& looter, const InstanceData& box) {
  if (box.InstanceList.empty()) {
    m_Spawn.Send(MessageId::PlayerOpenBagResponse, looter.UserId, net::PlayerOpenBagResponse());
    return;
  }
  net::PlayerSearchItemResponse response;
  for (const Instance& entry : box.InstanceList) Describe(response, *entry, box.UID);
  m_Spawn.Send(MessageId::PlayerSearchItemResponse, looter.UserId, response);
}

void LootRequests::Open(const Player& looter, InstanceData& box) {
  // The contents are drawn first. If that fails, the box stays closed.
  const auto contents =
      data::VornItemDistributionManager::I().RandomItemRewardId(box.ID, m_Host->MatchTime());
  const int32_t experience = VornSpawnerSystem::LoadReward(box.ID)->Exp;
  box.IsOpened = true;
  m_Host->PlayerOpenChest(looter.UserId, box.ID);
  if (experience > 0) m_Host->PlayerApplyEXP(looter.UserId, experience);
  // If nothing was drawn, the box still counts as opened and its experience is still given; only
  // the drop is left out.
  if (contents) m_Drops.OfBox(contents.Items(), box.Position(), looter.UserId);
}

void LootRequests::OnPlayerSearchingItemRequest(const net::PlayerSearchItemRequest& request,
                                                const Player& looter) {
  // A list that is too long is dropped as a whole and gets no answer: 32 things are looked up, 33
  // are not.
  if (!looter.IsStanding() || !request.Items || request.Items.Count() > MostSearchedAtOnce) return;
  net::PlayerSearchItemResponse response;
  for (const Shared<net::ItemSearchRequest>& asked : request.Items) {
    const Instance thing = asked ? FindInReach(looter, asked->ObjectType, asked->UID) : nullptr;
    if (!thing) continue;
    // The stored kind decides what is a trap, and it is sprung only if the request also names it
    // as one. Otherwise it is passed over and the player is not told of it.
    if (thing->ObjectType != ObjectType::Trap) {
      Describe(response, *thing, -1);
    } else if (asked->DropItemType == ZarnDropItemType::Trap) {
      StepOnTrap(thing);
    }
  }
  m_Spawn.Send(MessageId::PlayerSearchItemResponse, looter.UserId, response);
}

void LootRequests::StepOnTrap(const Instance& trap) {
  net::TrapStepResponse step;
  step.UID = trap->UID;
  step.Id = trap->ID;
  // Sent while the trap is still in the map. Once the registry has dropped it, a second entry for
  // the same trap in one request finds nothing.
  m_MapSystem.BroadcastDataInTheArea(m_Spawn.Manager(), MessageId::TrapStepResponse, step,
                                     trap->UID, ObjectType::Item);
  m_Registry.RemoveInstance(trap, true);
}

}  // namespace battle::server
