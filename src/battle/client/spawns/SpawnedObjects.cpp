/*
 * Turns the server's spawn records into pooled scene objects and gives them back when they go.
 * Spawn creates an object at once if its asset is there, or parks the record in m_Loading until
 * the load calls back. Both ways end in Create, which fills the table, registers the object with
 * the map system and raises OnCreated. Dispose undoes these steps, and removing a record from
 * m_Loading is what cancels a load.
 */
#include "battle/client/spawns/SpawnedObjects.h"

#include "battle/world/grid/ViewMessages.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "data/catalogue/VornActorObjects.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/VornObjectPoolingManager.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace battle::client {

using data::VornActorItemObject;
using engine::Ref;
using engine::Shared;
using framework::ObjectType;
using net::ZarnDropItemType;
using Pools = framework::VornObjectPoolingManager;

namespace {

// Alert drops share the pool of the rewards. Taking and returning both ask here, so an object goes
// back to the pool it came from.
ObjectType PoolOf(const net::SpawnData& data) {
  return data.ObjectType == ObjectType::AlertDrop ? ObjectType::Reward : data.ObjectType;
}

Ref<engine::Object> TakeFromPool(const VornActorItemObject& asset, const net::SpawnData& data,
                                 Ref<engine::Object> parent) {
  const ObjectType pool = PoolOf(data);
  // An item uses the common prefab even if its asset has a template. The name is also the key in
  // the pool, which is filled at the first request for it.
  const bool isPlain = data.DropItemType == ZarnDropItemType::Item || !asset.ItemTemplate;
  const std::string name = isPlain ? "ItemPrefab" : asset.ItemTemplate->Name();
  if (Pools::Contain(pool, name)) return Pools::Get(pool, name, parent);
  if (isPlain) {
    Pools::Add(pool, "Prefab/Spawn/" + name);
  } else {
    Pools::Add(pool, asset.ItemTemplate);
  }
  return Pools::Get(pool, name, parent);
}

}  // namespace

bool IsBox(ZarnDropItemType type) {
  return type == ZarnDropItemType::MonsterBox || type == ZarnDropItemType::RewardBox ||
         type == ZarnDropItemType::AirDropBox || type == ZarnDropItemType::Backpack;
}

void SpawnedObjects::Spawn(const Shared<net::SpawnData>& data) {
  if (!data || !data->Position || data->ObjectType == ObjectType::Monster || Find(data->UID))
    return;
  const std::string path = VornSpawnerSystem::AssetPathOf(data->ObjectType, data->ID);
  if (path.empty()) return;
  const auto loader =
      framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader();
  if (const auto asset = loader->LoadAssetBundleAsset<VornActorItemObject>(path, true))
    return Create(asset, data);

  // The record is stored before the load starts, so that the callback finds it however soon it
  // runs. The callback takes it out again: if Dispose or CancelLoading was quicker, there is none
  // and nothing is created.
  m_Loading[data->UID] = data;
  loader->StartLoadAssetBundleAssetAsync<VornActorItemObject>(
      path, true, [self = Ref(this), uid = data->UID](Shared<VornActorItemObject> asset) {
        if (!self) return;
        const auto wanted = self->m_Loading.extract(uid);
        if (wanted && asset && !self->Find(uid)) self->Create(asset, wanted.mapped());
      });
}

void SpawnedObjects::Create(const Shared<VornActorItemObject>& asset,
                            const Shared<net::SpawnData>& data) {
  const Ref<engine::Object> copy = TakeFromPool(*asset, *data, m_Parent);
  if (!copy) return;
  const Ref<VornSpawnObject> object = copy->GetOrAddComponent<VornSpawnObject>();
  object->Init(data, asset);
  // The handler of OnCreated may dispose of the object at once, for example if its owner is dead.
  // So the table and the map system must know it before that call.
  m_DropItemDict.Set(data->UID, object);
  Register(*data);
  OnCreated(*object);
}

void SpawnedObjects::Register(const net::SpawnData& data) {
  // A backpack is registered only if it is always active, other boxes in any case.
  if (IsBox(data.DropItemType) &&
      (data.DropItemType != ZarnDropItemType::Backpack || data.AlwaysActive)) {
    m_MapSystem->RegisterReward(data.UID);
    m_MapSystem->UpdateRewardPosition(data.UID, *data.Position, data.IsOpened, data.DropItemType);
  } else if (data.DropItemType == ZarnDropItemType::Shop) {
    m_MapSystem->RegisterShop(data.UID);
    m_MapSystem->UpdateShopPosition(data.UID, data.ID, *data.Position);
  } else if (data.ObjectType == ObjectType::Equipment && data.AlwaysActive) {
    m_MapSystem->RegisterEquipment(data.UID);
    m_MapSystem->UpdateEquipmentPosition(data.UID, data.ID, *data.Position);
  }
}

void SpawnedObjects::Dispose(int32_t uid) {
  m_Loading.erase(uid);
  // The reference is fetched before the table forgets it. The object's own Dispose keeps its
  // record, which PoolOf still needs.
  const Ref<VornSpawnObject> object = Find(uid);
  m_DropItemDict.Remove(uid);
  if (!object) return;
  if (const auto kind = GridKindOf(object->ObjectType())) m_MapSystem->Remove(*kind, uid);
  object->Dispose();
  Pools::Return(PoolOf(*object->Data()), &object->GetObject());
}

void SpawnedObjects::DisposeAll() {
  // Dispose drops the table entry even if its object is gone, so the loop ends.
  m_Loading.clear();
  while (m_DropItemDict.Count() > 0) Dispose(std::prev(m_DropItemDict.end())->first);
}

void SpawnedObjects::CancelLoading(bool includesAlwaysActive) {
  std::erase_if(m_Loading, [=](const auto& entry) {
    return includesAlwaysActive || !entry.second->AlwaysActive;
  });
}

Ref<VornSpawnObject> SpawnedObjects::Find(int32_t uid) const {
  const Ref<VornSpawnObject>* object = m_DropItemDict.Find(uid);
  return object != nullptr ? *object : nullptr;
}

}  // namespace battle::client
