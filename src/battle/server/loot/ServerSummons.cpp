/*
 * Turns a summon order into monster instances with fresh UIDs and puts them on a spawn point: the
 * caster's own if the caster is a monster, otherwise a new one at the ordered position. The UIDs
 * are returned at once, while the monsters may appear later. Until then Dismiss finds them through
 * the weak references in m_Ordered, which do not keep an instance alive.
 */
#include "battle/server/loot/ServerSummons.h"

#include "battle/actors/VornActorBase.h"
#include "battle/server/loot/VornSpawnManager.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "framework/core/ZarnFramework.h"

namespace battle::server {

using framework::ObjectType;

namespace {

constexpr float Spread = 2;  // metres around the point, for summons at random positions

Shared<InstanceData> InstanceOf(const SummonOrder& order, int32_t uid) {
  const auto instance = engine::New<InstanceData>();
  instance->ID = order.MonsterId;
  instance->UID = uid;
  instance->ObjectType = ObjectType::Monster;
  instance->IsRandom = order.IsRandom;
  instance->Owner = &order.Caster;
  instance->IsUseOwnerStatistic = order.IsUseOwnerStatistic;
  instance->ForceUseSkillLevel = order.ForceUseSkillLevel;
  instance->PartyId = order.PartyId;
  instance->Duration = order.Duration;
  return instance;
}

}  // namespace

std::vector<int32_t> ServerSummons::Summon(const SummonOrder& order) {
  const bool isByMonster = order.Caster.IsMonster();
  const auto lair = VornSpawnManager::I().GetSpawnPointByMonsterUid(order.Caster.UID());
  if (isByMonster && !lair) return {};

  // Only Dismiss takes out single entries, so those whose instance is gone are swept out here.
  std::erase_if(m_Ordered, [](const auto& entry) { return entry.second.expired(); });
  VornSpawnerSystem& spawner = *framework::ZarnFramework::GetSystem<VornSpawnerSystem>();
  Instances instances;
  std::vector<int32_t> uids;
  while (int32_t(uids.size()) < order.Count) {
    uids.push_back(spawner.InstanceUniqueID());
    instances.push_back(InstanceOf(order, uids.back()));
    m_Ordered[uids.back()] = instances.back().Pointer();
  }

  const net::Position position(order.Position);
  if (isByMonster) {
    // This moves the caster's own spawn point, and its flat Y takes the Z of the world position.
    lair->SpawnPoint().PositionX = position.X;
    lair->SpawnPoint().PositionY = position.Z;
    lair->AddInstances(instances);
  } else {
    const auto point = VornSpawnerSystem::GenerateSpawnPoint(position, ObjectType::Monster, Spread);
    point->Rotation = order.Rotation;
    spawner.CreateSpawnPoint(point, instances);
  }
  return uids;
}

void ServerSummons::Dismiss(int32_t uid) {
  // The entry is taken out whatever follows, so a second call with the same UID does nothing.
  const auto ordered = m_Ordered.extract(uid);
  if (ordered.empty()) return;
  if (const Shared<InstanceData> instance = ordered.mapped().lock()) {
    VornSpawnManager::I().RemoveInstance(instance, true);
  }
}

}  // namespace battle::server
