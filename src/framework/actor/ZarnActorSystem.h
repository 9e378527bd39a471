#pragma once

#include <map>
#include <unordered_map>

#include "framework/actor/ZarnActorMemoryCache.h"
#include "framework/actor/ZarnBaseActor.h"
#include "framework/core/ZarnBaseSystem.h"

namespace framework {

// The registry of actors by kind and id. The code that creates an actor adds it here.
class ZarnActorSystem : public ZarnBaseSystem {
 public:
  using ActorDict = std::unordered_map<int32_t, engine::Ref<ZarnBaseActor>>;

  void Init(engine::Shared<ZarnBaseConfig> config) override;
  void Shutdown() override;

  // Removes all actors but keeps the kinds.
  void ClearDict();
  // Throws std::out_of_range for an unknown kind or actor.
  ActorDict& GetDictActorTypeByIndex(int32_t index) { return m_ActorDict.at(index); }
  engine::Ref<ZarnBaseActor> GetBaseActorByUserCharaterId(int32_t index, int32_t userCharacterId) {
    return m_ActorDict.at(index).at(userCharacterId);
  }
  ZarnActorMemoryCache& MemoryCache() { return m_MemoryCache; }

 protected:
  std::map<int32_t, ActorDict> m_ActorDict;
  engine::Ref<engine::Object> m_SystemObject;

 private:
  ZarnActorMemoryCache m_MemoryCache;
};

}  // namespace framework
