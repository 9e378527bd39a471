/*
 * Connects the spawner system, the registry of spawned things, the drops and the loot requests.
 * New instances arrive through the spawner's callback in Add, which prepares monsters and shops
 * and then registers them. A monster's death runs the other way: drops, removal from the registry,
 * respawn timer and rewards for the killer's party. Serve creates the parts that the other methods
 * use, so it has to come before them; OnUpdate alone copes without it.
 */
#include "battle/server/loot/VornSpawnManager.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/Scratch.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorMonster.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/server/loot/Drops.h"
#include "battle/server/loot/LootRequests.h"
#include "battle/server/loot/ServerSummons.h"
#include "battle/server/loot/SpawnRegistry.h"
#include "battle/server/loot/VornRespawnManager.h"
#include "battle/server/monsters/VornMonsterManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/EffectTinker.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/masterdata/DatabaseSystem.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/Managers.h"

namespace battle::server {

using framework::ObjectType;
using framework::ZarnFramework;

REGISTER_CLASS(VornSpawnManager, "Zarn.Vorn.Controller.Spawn.Server.VornSpawnManager");

namespace {

// Works for both notices because they share the fields ID, TimeLeft and Position. The type of the
// notice must fit the message id.
template <class Notice>
void Announce(net::ZarnUdpRakNetMessageId id, float timeLeft, const data::SpawnPoint& row) {
  Notice notice;
  notice.ID = row.SpawnKeyValue;
  notice.TimeLeft = timeLeft;
  notice.Position = row.GetPosition();
  net::ManagerOf<net::Spawn::ServerManager>()->BroadcastData(id, {}, notice);
}

// Some monsters give a bonus to the party that defeats them.
void GrantRewardEffects(int32_t monsterId, ActorRef killer) {
  Scratch<Shared<data::SkillEffect>> effects;
  ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::MonsterRewardEffect>(
      [&](const auto& row) {
        if (row->MonsterId == monsterId) effects.push_back(row);
      });
  // Monsters without reward rows stop here, before the killer's party is looked up.
  if (effects.empty()) return;
  // The loop runs over its own copy of the party list, so a change to the party while effects are
  // applied cannot disturb it.
  for (int32_t userId :
       std::vector(ZarnFramework::GetSystem<VornMapSystem>()->GetPartyMember(killer->UID()))) {
    const CharacterRef member = FindCharacter(userId);
    if (!member || member->GetIsDead()) continue;
    // The killer is the caster for the whole party, and IsApplySelf is true only for the killer's
    // own entry: if 7 kills and the party is 7 and 8, it is true for 7 and false for 8.
    CombatSystem::I().PerformApplyStatus({.Caster = killer.Get(),
                                          .Target = member.Get(),
                                          .TargetPosition = member->Position(),
                                          .OriginType = net::EffectOriginType::MonsterReward,
                                          .IsApplySelf = userId == killer->UID()},
                                         effects);
  }
}

}  // namespace

VornSpawnManager::VornSpawnManager() = default;
// Defined here, where Drops, LootRequests and SpawnRegistry are complete types. The header only
// declares them, and unique_ptr cannot delete an incomplete type.
VornSpawnManager::~VornSpawnManager() = default;

void VornSpawnManager::Init() {
  GetObject().GetOrAddComponent<ServerSummons>();
  GetObject().KeepAcrossScenes();
}

// The order matters: LootRequests takes references to the registry and the drops, so both must
// exist first. The callbacks are added last, when everything they reach has been created.
void VornSpawnManager::Serve(const Roster& roster, SpawnHost& host) {
  VornMapSystem& map = *ZarnFramework::GetSystem<VornMapSystem>();
  VornSpawnerSystem& spawner = *ZarnFramework::GetSystem<VornSpawnerSystem>();
  m_Host = &host;
  m_Registry = std::make_unique<SpawnRegistry>(map, spawner);
  m_Drops = std::make_unique<Drops>(spawner, m_Host);
  m_Requests = std::make_unique<LootRequests>(roster, *m_Registry, *m_Drops, map, m_Host);
  m_RespawnManager = GetObject().GetOrAddComponent<VornRespawnManager>();
  m_RespawnManager->Init(&spawner, m_Host);

  spawner.SpawnPointCallback.Add(m_Registry.get(), &SpawnRegistry::AddSpawnPoint);
  // Points go straight to the registry, but instances pass through Add, because monsters and shops
  // need preparation first.
  spawner.SpawnInstanceCallback.Add(this, &VornSpawnManager::Add);
  spawner.OnAirdropDue.Add(this, &VornSpawnManager::SendAirdropNotification);
  spawner.OnMonsterDue.Add(this, &VornSpawnManager::SendMonsterNotification);
  // The map system gets a reference to the registry without owning it; m_Registry remains the
  // owner.
  map.FindObjects = [registry = Ref(m_Registry.get())](auto... area) {
    return registry->FindObjects(area...);
  };
}

// Needs Serve to have run, since m_Drops is empty until then.
void VornSpawnManager::SetMatchType(net::ZarnMatchType type) {
  m_Drops->MatchType = type;
}

void VornSpawnManager::OnUpdate() {
  // Frames may pass before Serve has created the registry.
  if (m_Registry) m_Registry->Update();
}

void VornSpawnManager::Add(const Shared<InstanceData>& instance, bool alwaysActive) {
  // An instance that is already registered is ignored. Otherwise its monster would get a second
  // death handler, or its shop would be stocked twice, and the registry accepts only new
  // instances.
  if (Find(instance->ObjectType, instance->UID)) return;
  if (instance->ObjectType == ObjectType::Monster) {
    // Must be added after the handlers that credit the kill, because it returns the monster to its
    // pool.
    VornMonsterManager::I().InitializeMonster(*instance)->OnDead.Add(
        this, &VornSpawnManager::OnMonsterDead);
  } else if (instance->ObjectType == ObjectType::Shop) {
    m_Host->AddShopProducts(instance->UID, instance->ID, instance->Position());
  }
  m_Registry->Add(instance, alwaysActive);
}

// A monster that is no longer registered is ignored, so one death cannot drop loot twice.
void VornSpawnManager::OnMonsterDead(ActorRef monster, ActorRef killer) {
  const Shared<InstanceData> instance = Find(ObjectType::Monster, monster->UID());
  if (!instance) return;
  // A summoned monster leaves its owner's list and takes its spawn point with it. It drops
  // nothing, does not respawn and gives no reward.
  if (instance->Owner) {
    instance->Owner->ActorSkill().RemoveSummonBySummonId(instance->UID);
    return RemoveInstance(instance, true);
  }

  engine::Guard(
      [&] { m_Drops->OfMonster(instance->ID, net::Position(monster->Position()), killer); });
  // The drops come first because they need the monster's position, and removal gives up the
  // monster. The flag is false so that the spawn point stays for CreateRespawn. The local handle
  // keeps the instance's data alive for the two steps after the removal.
  RemoveInstance(instance, false);
  m_RespawnManager->CreateRespawn(*instance);
  // The killer may be none or another monster; only characters earn the reward effects.
  if (killer && killer->IsCharacter()) GrantRewardEffects(instance->ID, killer);
}

void VornSpawnManager::OnPlayerDead(ActorRef player, ActorRef killer) {
  m_Drops->OfPlayer(*player->AsCharacter(), killer);
}

void VornSpawnManager::SpawnPlayerItem(const net::SlotData& slot, const net::Position& position) {
  m_Drops->OfSlot(slot, position);
}

void VornSpawnManager::SpawnBackpack(const net::InventoryData& inventory,
                                     const net::Position& position) {
  m_Drops->BackpackOf(inventory, position);
}

void VornSpawnManager::CollectedMoney(int32_t amount, int32_t userId) {
  m_Drops->CollectedMoney(amount, userId);
}

Shared<InstanceData> VornSpawnManager::Find(ObjectType objectType, int32_t uid) const {
  return m_Registry->Find(objectType, uid);
}

std::vector<Shared<net::MonsterDetail>> VornSpawnManager::FindMonstersInArea(
    std::span<const int32_t> cellIds) const {
  return m_Registry->FindMonstersInArea(cellIds);
}

// None if the monster is unknown, and also if its instance has no spawn point, so callers must
// check the result.
Ref<VornSpawnObjectPoint> VornSpawnManager::GetSpawnPointByMonsterUid(int32_t uid) const {
  const Shared<InstanceData> instance = Find(ObjectType::Monster, uid);
  return instance ? instance->GetSpawnObjectPoint() : nullptr;
}

// The registry takes the handle by value, so the instance stays alive during the removal even if
// the caller passes a handle that is dropped on the way.
void VornSpawnManager::RemoveInstance(const Shared<InstanceData>& instance, bool isRemoveData) {
  m_Registry->RemoveInstance(instance, isRemoveData);
}

void VornSpawnManager::RemoveAllObjectsInSpawnPoint(int32_t uid, bool isRemoveSpawnPoint) {
  m_Registry->RemoveAllObjectsInSpawnPoint(uid, isRemoveSpawnPoint);
}

void VornSpawnManager::SendAirdropNotification(float timeLeft, const data::SpawnPoint& row) {
  Announce<net::NotificationAirdropBroadcast>(net::Spawn::MessageId::NotificationAirdropBroadcast,
                                              timeLeft, row);
}

void VornSpawnManager::SendMonsterNotification(float timeLeft, const data::SpawnPoint& row) {
  Announce<net::NotificationMonsterBroadcast>(net::Spawn::MessageId::NotificationMonsterBroadcast,
                                              timeLeft, row);
}

}  // namespace battle::server
