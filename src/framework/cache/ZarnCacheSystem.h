#pragma once

#include <memory>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/Application.h"
#include "framework/cache/ZarnBaseLocalCache.h"
#include "framework/core/ZarnFramework.h"

namespace framework {

class ZarnCacheConfig : public ZarnBaseConfig {
 public:
  bool IsSaveDataClear = false;                   // deletes all preferences at each start
  std::vector<std::string> SubSystemCacheMemory;  // full class names, in order of creation
  std::vector<std::string> SubSystemCacheLocal;
  FIELDS(BASE(ZarnBaseConfig), IsSaveDataClear, SubSystemCacheMemory, SubSystemCacheLocal)
};

// Finds the cache with exactly this class; none if there is none.
template <class Cache>
Cache* FindOfClass(const std::vector<std::unique_ptr<Cache>>& caches, const std::type_info& type) {
  for (const std::unique_ptr<Cache>& held : caches) {
    Cache& cache = *held;
    if (typeid(cache) == type) return &cache;
  }
  return nullptr;
}

// The stored records, one of each class.
class ZarnCacheLocal {
 public:
  // The class must match exactly. None if the record is not configured.
  template <class T>
  T* GetCache() const {
    return static_cast<T*>(FindOfClass(m_Caches, typeid(T)));
  }
  void GenerateLocalToCache(const std::vector<std::string>& classNames);
  void Load(bool isSaveDataClear);
  void Save();

 private:
  std::vector<std::unique_ptr<ZarnBaseLocalCache>> m_Caches;
};

// Owns the stored records, which are loaded at the start and saved at the end, and the shared state
// in memory.
class ZarnCacheSystem : public ZarnBaseSystem {
 public:
  void Init(engine::Shared<ZarnBaseConfig> config) override;
  void SysRelease() override;
  engine::Routine SysRestore() override;

  ZarnCacheLocal& CacheLocal() { return m_CacheLocal; }
  // The class must match exactly. None if it is not configured.
  template <class T>
  static T* GetCacheLocal();
  template <class T>
  static engine::Ref<T> GetCacheMemory();  // fast enough to call anywhere

 private:
  template <class T>
  struct Found {
    engine::Ref<T> Cache;
  };
  ZarnCacheLocal m_CacheLocal;
  std::vector<std::unique_ptr<ZarnCacheMemory>> m_cacheMemoryList;
  engine::Shared<ZarnCacheConfig> m_cacheConfig;
};

template <class T>
T* ZarnCacheSystem::GetCacheLocal() {
  const engine::Ref<ZarnCacheSystem> system = ZarnFramework::GetSystem<ZarnCacheSystem>();
  return system ? system->CacheLocal().GetCache<T>() : nullptr;
}

template <class T>
engine::Ref<T> ZarnCacheSystem::GetCacheMemory() {
  engine::Ref<T>& known = engine::Local<Found<T>>().Cache;
  if (!known) {
    if (engine::Ref<ZarnCacheSystem> system = ZarnFramework::GetSystem<ZarnCacheSystem>()) {
      known = static_cast<T*>(FindOfClass(system->m_cacheMemoryList, typeid(T)));
    }
  }
  return known;
}

}  // namespace framework
