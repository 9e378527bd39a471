#include "battle/server/loot/LootRequests.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/server/loot/Drops.h"
#include "battle/server/loot/SpawnRegistry.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/rewards/VornItemDistributionManager.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/spawn/SpawnRecords.h"
#include "net/transport/ZarnUdpRakNetBaseServer.h"

namespace battle::server {

using framework::ObjectType;
using net::ItemGroupType;
using net::ZarnDropItemType;
using net::ZarnSpecialDropType;
using MessageId = net::Spawn::MessageId;

namespace {

constexpr float Reach = 8;  // metres; honest clients ask from little more than one
constexpr int MostSearchedAtOnce = 32;

// None for a thing without a row, or of a kind that has no group.
std::optional<ItemGroupType> GroupOf(const InstanceData& thing) {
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

// None for what cannot be picked up.
Shared<net::SlotData> SlotOf(const InstanceData& thing) {
  const std::optional<ItemGroupType> group = GroupOf(thing);
  if (!group || group == ItemGroupType::Currency) return nullptr;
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

LootRequests::LootRequests(SpawnRegistry& registry, Drops& drops, VornMapSystem& map,
                           Ref<SpawnHost> host, Ref<net::ZarnUdpRakNetBaseServer> manager)
    : m_Registry(registry), m_Drops(drops), m_MapSystem(map), m_Host(host), m_Manager(manager) {
  manager->SetCallBack(MessageId::PlayerLootItemRequest, this,
                       &LootRequests::OnPlayerLootItemRequest);
  manager->SetCallBack(MessageId::PlayerOpenBoxRequest, this,
                       &LootRequests::OnPlayerOpenBoxRequest);
  manager->SetCallBack(MessageId::PlayerSearchItemRequest, this,
                       &LootRequests::OnPlayerSearchingItemRequest);
}

std::optional<LootRequests::Looter> LootRequests::LooterAt(const net::SystemAddress& address) {
  const auto& users = data::UserCache()->UniqueIdMapper;
  const auto user = users.find(address.systemIndex);
  return user != users.end() ? LooterOf(user->second) : std::nullopt;
}

std::optional<LootRequests::Looter> LootRequests::LooterOf(int32_t userId) {
  const CharacterRef character = FindCharacter(userId);
  if (!character || character->GetIsDead() || character->GetIsIncapacitated()) return std::nullopt;
  const auto& addresses = data::UserCache()->UserAddress;
  const auto address = addresses.find(userId);
  return Looter{character, userId,
                address != addresses.end() ? address->second : net::SystemAddress()};
}

LootRequests::Instance LootRequests::FindInReach(const Looter& looter, ObjectType objectType,
                                                 int32_t uid) const {
  const Instance thing = m_Registry.Find(objectType, uid);
  if (!thing) return nullptr;
  // What flies to its owner follows them wherever they have gone meanwhile.
  if (thing->Owner == ActorRef(looter.Character)) return thing;
  const engine::Vector2 way = thing->Position().ToVector2() - looter.Character->Position().XZ();
  return way.LengthSquared() <= Reach * Reach ? thing : nullptr;
}

void LootRequests::OnPlayerLootItemRequest(const Shared<net::PlayerLootItemRequest>& request,
                                           const net::SystemAddress& address) {
  const std::optional<Looter> looter = LooterAt(address);
  if (!looter) return;
  if (request->SpecialDropType == ZarnSpecialDropType::GenerateToDropList) {
    if (const Instance box = FindInReach(*looter, ObjectType::Reward, request->ParentUID)) {
      LootFromBackpack(*looter, *box, request->UID);
    }
  } else if (const Instance thing = FindInReach(*looter, request->ObjectType, request->UID)) {
    LootFromGround(*looter, thing);
  }
}

void LootRequests::LootFromGround(const Looter& looter, const Instance& thing) {
  const Shared<net::SlotData> slot = SlotOf(*thing);
  if (!slot) return;
  m_Host->GiveItem(looter.UserId, slot, false);

  const net::PlayerLootItemBroadcast notice = LootNotice(*thing, 0);
  m_Manager->SendData(MessageId::PlayerLootItemResponse, looter.Address, notice);
  // Everybody was told of a relic, and of the equipment that fell with one.
  if (m_MapSystem.IsAlwaysActive(GridKind::Equipment, thing->UID)) {
    m_Manager->BroadcastData(MessageId::PlayerLootItemBroadcast, looter.Address, notice);
  } else {
    m_MapSystem.BroadcastDataInTheArea(*m_Manager, MessageId::PlayerLootItemBroadcast, notice,
                                       thing->UID, thing->ObjectType, looter.Address);
  }
  // Leaving out the looter leaves out those who watch it.
  m_MapSystem.SendDataToSpectator(looter.UserId, *m_Manager, MessageId::PlayerLootItemBroadcast,
                                  notice);
  m_Registry.RemoveInstance(thing, true);
}

void LootRequests::LootFromBackpack(const Looter& looter, InstanceData& box, int32_t entryUid) {
  const auto found = std::find_if(box.InstanceList.begin(), box.InstanceList.end(),
                                  [&](const Instance& entry) { return entry->UID == entryUid; });
  const Shared<net::SlotData> slot = found != box.InstanceList.end() ? SlotOf(**found) : nullptr;
  if (!slot) return;
  const Instance entry = *found;
  box.InstanceList.erase(found);
  m_Host->GiveItem(looter.UserId, slot, false);

  net::PlayerLootItemBroadcast notice = LootNotice(*entry, box.UID);
  notice.IsBoxEmpty = box.InstanceList.empty();
  m_Manager->SendData(MessageId::PlayerLootItemResponse, looter.Address, notice);
  m_MapSystem.BroadcastDataInTheArea(*m_Manager, MessageId::PlayerLootItemBroadcast, notice,
                                     box.UID, ObjectType::Reward, looter.Address);
  if (entry->ObjectType == ObjectType::Equipment &&
      VornSpawnerSystem::LoadEquipment(entry->ID)->SubType == net::EquipmentSubType::Special) {
    m_MapSystem.AlwaysActiveReward(box.UID, false);
  }
}

void LootRequests::OnPlayerOpenBoxRequest(const Shared<net::ItemSearchRequest>& request,
                                          const net::SystemAddress& address) {
  const std::optional<Looter> looter = LooterAt(address);
  const Instance box = looter ? FindInReach(*looter, ObjectType::Reward, request->UID) : nullptr;
  if (!box) return;
  const float delay = VornSpawnerSystem::LoadReward(box->ID)->DelayTime;
  if (!(delay > 0)) return DoPlayerOpenBox(looter->UserId, box->UID);

  const auto open = [self = Ref(this), userId = looter->UserId, uid = box->UID] {
    if (self) self->DoPlayerOpenBox(userId, uid);
  };
  if (!m_Host->StartInteract(looter->UserId, delay, open)) return;
  net::PlayerStartOpenBoxBroadcast broadcast;
  broadcast.UserId = looter->UserId;
  broadcast.DelayTime = delay;
  m_Manager->BroadcastData(MessageId::PlayerStartOpenBoxBroadcast, {}, broadcast);
}

void LootRequests::DoPlayerOpenBox(int32_t userId, int32_t boxUid) {
  const std::optional<Looter> looter = LooterOf(userId);
  const Instance box = looter ? FindInReach(*looter, ObjectType::Reward, boxUid) : nullptr;
  if (!box) return;
  if (box->SpecialDropType == ZarnSpecialDropType::GenerateToDropList)
    return ListBackpack(*looter, *box);

  net::PlayerFinishOpenBoxBroadcast broadcast;
  broadcast.UserId = userId;
  broadcast.IsComplete = !box->IsOpened;
  if (broadcast.IsComplete) {
    Open(*looter, *box);
    broadcast.UID = boxUid;
  }
  const bool isKnownToAll = box->DropItemType == ZarnDropItemType::AirDropBox ||
                            box->GetSpawnObjectPoint()->SpawnPoint().IsAlert ||
                            m_MapSystem.IsAlwaysActive(GridKind::Reward, boxUid);
  if (broadcast.IsComplete && isKnownToAll) {
    m_Manager->BroadcastData(MessageId::PlayerFinishOpenBoxBroadcast, {}, broadcast);
  } else {
    m_MapSystem.BroadcastDataInTheArea(*m_Manager, MessageId::PlayerFinishOpenBoxBroadcast,
                                       broadcast, boxUid, ObjectType::Reward);
  }
}

void LootRequests::ListBackpack(const Looter& looter, const InstanceData& box) {
  if (box.InstanceList.empty()) {
    m_Manager->SendData(MessageId::PlayerOpenBagResponse, looter.Address,
                        net::PlayerOpenBagResponse());
    return;
  }
  net::PlayerSearchItemResponse response;
  for (const Instance& entry : box.InstanceList) Describe(response, *entry, box.UID);
  m_Manager->SendData(MessageId::PlayerSearchItemResponse, looter.Address, response);
}

void LootRequests::Open(const Looter& looter, InstanceData& box) {
  // The draw comes first: where it fails, the box stays closed.
  const auto contents =
      data::VornItemDistributionManager::I().RandomItemRewardId(box.ID, m_Host->MatchTime());
  const int32_t experience = VornSpawnerSystem::LoadReward(box.ID)->Exp;
  box.IsOpened = true;
  m_Host->PlayerOpenChest(looter.UserId, box.ID);
  if (experience > 0) m_Host->PlayerApplyEXP(looter.UserId, experience);
  if (contents) m_Drops.OfBox(contents.Items(), box.Position(), looter.UserId);
}

void LootRequests::OnPlayerSearchingItemRequest(const Shared<net::PlayerSearchItemRequest>& request,
                                                const net::SystemAddress& address) {
  const std::optional<Looter> looter = LooterAt(address);
  if (!looter || !request->Items || request->Items.Count() > MostSearchedAtOnce) return;
  net::PlayerSearchItemResponse response;
  for (const Shared<net::ItemSearchRequest>& asked : request->Items) {
    const Instance thing = asked ? FindInReach(*looter, asked->ObjectType, asked->UID) : nullptr;
    if (!thing) continue;
    if (thing->ObjectType != ObjectType::Trap) {
      Describe(response, *thing, -1);
    } else if (asked->DropItemType == ZarnDropItemType::Trap) {
      StepOnTrap(thing);
    }
  }
  m_Manager->SendData(MessageId::PlayerSearchItemResponse, address, response);
}

void LootRequests::StepOnTrap(const Instance& trap) {
  net::TrapStepResponse step;
  step.UID = trap->UID;
  step.Id = trap->ID;
  m_MapSystem.BroadcastDataInTheArea(*m_Manager, MessageId::TrapStepResponse, step, trap->UID,
                                     ObjectType::Item);
  m_Registry.RemoveInstance(trap, true);
}

}  // namespace battle::server
