#include "framework/cache/ZarnCacheSystem.h"

#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnReflectionHelpers.h"

namespace framework {

REGISTER_CLASS(ZarnCacheConfig, "Zarn.Core.Cache.ZarnCacheConfig");
REGISTER_CLASS(ZarnCacheSystem, "Zarn.Core.Cache.ZarnCacheSystem");

namespace {

// Logs what a configuration can name.
void FindSubClass(const std::type_info& base) {
  for (const engine::Class* type : ZarnReflectionHelpers::GetAllDerivedTypes(base))
    engine::LogError("there is the cache class " + std::string(type->FullName()));
}

template <class T>
std::unique_ptr<T> CreateCache(const std::string& name) {
  const engine::Class* type = ZarnReflectionHelpers::GetTypeFromAssembly(name, "");
  std::unique_ptr<T> cache = type ? type->Create<T>() : nullptr;
  if (cache) return cache;
  FindSubClass(typeid(T));
  throw std::runtime_error("there is no cache class " + name);
}

}  // namespace

void ZarnCacheLocal::GenerateLocalToCache(const std::vector<std::string>& classNames) {
  for (const std::string& name : classNames) {
    std::unique_ptr<ZarnBaseLocalCache> cache = CreateCache<ZarnBaseLocalCache>(name);
    const ZarnBaseLocalCache& created = *cache;
    if (FindOfClass(m_Caches, typeid(created))) throw std::runtime_error(name + " is listed twice");
    m_Caches.push_back(std::move(cache));
  }
}

void ZarnCacheLocal::Load(bool isSaveDataClear) {
  if (isSaveDataClear) engine::Preferences::Current().DeleteAll();
  for (const auto& cache : m_Caches) {
    cache->Load();
    cache->UpdateVersion();
  }
}

void ZarnCacheLocal::Save() {
  for (const auto& cache : m_Caches) engine::Guard([&] { cache->Save(); });
}

void ZarnCacheSystem::Init(engine::Shared<ZarnBaseConfig> config) {
  m_SystemName = "ZarnCacheSystem";
  m_cacheConfig = config.As<ZarnCacheConfig>();
  if (m_cacheConfig) {
    m_CacheLocal.GenerateLocalToCache(m_cacheConfig->SubSystemCacheLocal);
    m_CacheLocal.Load(m_cacheConfig->IsSaveDataClear);
    for (const std::string& name : m_cacheConfig->SubSystemCacheMemory) {
      m_cacheMemoryList.push_back(CreateCache<ZarnCacheMemory>(name));
    }
  }
  m_IsInit = true;
}

void ZarnCacheSystem::SysRelease() {
  m_CacheLocal.Save();
  m_IsAvailable = false;
}

engine::Routine ZarnCacheSystem::SysRestore() {
  m_IsAvailable = true;
  m_CacheLocal.Load(m_cacheConfig && m_cacheConfig->IsSaveDataClear);
  co_await engine::NextFrame();
}

}  // namespace framework
