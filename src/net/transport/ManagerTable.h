#pragma once

#include <memory>
#include <unordered_map>

#include "engine/core/Log.h"
#include "engine/core/Ref.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnReflectionHelpers.h"
#include "net/protocol/VornUdpRakNetSystemId.h"

namespace net {

// The managers of all features, one for each class that derives from the base. The key is the
// system id that the manager has after Init.
template <class Manager>
class ManagerTable {
 public:
  template <class Module>
  void Create(engine::Ref<Module> module) {
    for (const engine::Class* type :
         framework::ZarnReflectionHelpers::GetAllDerivedTypes(typeid(Manager))) {
      std::unique_ptr<Manager> manager = type->Create<Manager>();
      manager->Init(module);
      std::unique_ptr<Manager>& place = m_Managers[manager->SystemId.ToInt()];
      if (place) {
        engine::LogError("Two network managers serve system " +
                         std::to_string(manager->SystemId.ToInt()) +
                         "; the later one stays: " + std::string(type->FullName()));
      }
      place = std::move(manager);
    }
  }
  void Clear() { m_Managers.clear(); }

  engine::Ref<Manager> Find(ZarnUdpRakNetSystemId systemId) const {
    // Players must not use cheats. It may only be known after the start whether this is a
    // production server.
    if (systemId == VornUdpRakNetSystemId::DebugingToolSystem && framework::IsProduction()) {
      return nullptr;
    }
    const auto found = m_Managers.find(systemId.ToInt());
    return found == m_Managers.end() ? nullptr : engine::Ref<Manager>(found->second.get());
  }
  template <class T>
  engine::Ref<T> Find() const {
    for (const auto& [systemId, manager] : m_Managers) {
      if (dynamic_cast<T*>(manager.get())) return Find(systemId).template As<T>();
    }
    return nullptr;
  }

 private:
  std::unordered_map<int, std::unique_ptr<Manager>> m_Managers;
};

}  // namespace net
