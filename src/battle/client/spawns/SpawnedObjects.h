#pragma once

#include <cstdint>
#include <unordered_map>

#include "battle/client/spawns/VornSpawnObject.h"
#include "engine/core/Object.h"
#include "engine/reflect/OrderedMap.h"

namespace battle {
class VornMapSystem;
}

namespace battle::client {

bool IsBox(net::ZarnDropItemType type);

// The scene objects of the boxes, shops and items on a client's map. They come from pools. Those
// that the minimap shows are registered with the map system.
class SpawnedObjects : public engine::Tracked {
 public:
  using Table = engine::OrderedMap<int32_t, engine::Ref<VornSpawnObject>>;

  engine::Callback<VornSpawnObject&> OnCreated;

  SpawnedObjects(engine::Ref<VornMapSystem> map, engine::Ref<engine::Object> parent)
      : m_MapSystem(map), m_Parent(parent) {}

  // The object appears at once if its asset is loaded, and otherwise when it has loaded. Ignored if
  // the uid is known.
  void Spawn(const engine::Shared<net::SpawnData>& data);
  // Also cancels an object that is still loading.
  void Dispose(int32_t uid);
  void DisposeAll();
  void CancelLoading(bool includesAlwaysActive);

  engine::Ref<VornSpawnObject> Find(int32_t uid) const;
  const Table& All() const { return m_DropItemDict; }

 private:
  void Create(const engine::Shared<data::VornActorItemObject>& asset,
              const engine::Shared<net::SpawnData>& data);
  void Register(const net::SpawnData& data);

  engine::Ref<VornMapSystem> m_MapSystem;
  engine::Ref<engine::Object> m_Parent;
  Table m_DropItemDict;
  std::unordered_map<int32_t, engine::Shared<net::SpawnData>> m_Loading;
};

}  // namespace battle::client
