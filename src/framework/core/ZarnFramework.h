#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/reflect/List.h"
#include "framework/core/ZarnBaseSystem.h"
#include "framework/core/ZarnFrameConfig.h"
#include "framework/core/ZarnSingleton.h"

namespace framework {

// The application object. It creates the configured services in order, and initialises them in the
// same order when all of them exist. At the end it releases and shuts them down in reverse order.
class ZarnFramework : public ZarnSingleton<ZarnFramework> {
 public:
  ZarnFrameConfig FrameConfig;
  engine::List<engine::Shared<ZarnBaseConfig>> CachedConfig =
      engine::List<engine::Shared<ZarnBaseConfig>>::New();
  std::vector<std::string> m_SystemNameList;  // full class names, in order of creation
  FIELDS(FrameConfig, CachedConfig, m_SystemNameList)

  // The first service with this type or a derived one; none if there is none.
  template <class T>
  static engine::Ref<T> GetSystem();
  // The first configuration with exactly this type.
  template <class T>
  static engine::Shared<T> GetConfig();

  const std::string& TargetAssembly() const { return FrameConfig.TargetAssembly; }
  const std::vector<engine::Ref<ZarnBaseSystem>>& Systems() const { return m_Systems; }

  engine::Routine SystemRestore(std::function<void()> nextAction);
  void SystemRelease(std::function<void()> nextAction);
  // Lets every service finish its work, and then quits the program.
  void ApplicationQuit();
  void ServerDisconnect() {}

  void OnCreate() override;
  void Init() override;
  void OnQuit() override;

 private:
  template <class T>
  struct Found {
    engine::Ref<T> System;
    uint32_t Version = 0;
  };

  void SystemInit();
  void ApplyTextOverride();
  void SystemShutdown();
  engine::Routine QuitInOrder();

  std::vector<engine::Ref<ZarnBaseSystem>> m_Systems;
  uint32_t m_Version = 1;  // changes with the list of services
};

template <class T>
engine::Ref<T> ZarnFramework::GetSystem() {
  ZarnFramework* framework = Existing().Get();
  if (framework == nullptr) return nullptr;
  Found<T>& found = engine::Local<Found<T>>();
  if (found.Version != framework->m_Version) {
    found.Version = framework->m_Version;
    found.System = nullptr;
    for (const engine::Ref<ZarnBaseSystem>& system : framework->m_Systems) {
      if ((found.System = system.As<T>())) break;
    }
  }
  return found.System;
}

template <class T>
engine::Shared<T> ZarnFramework::GetConfig() {
  for (const engine::Shared<ZarnBaseConfig>& config : I().CachedConfig) {
    const ZarnBaseConfig* record = config.Get();
    if (record != nullptr && typeid(*record) == typeid(T)) return config.template As<T>();
  }
  return nullptr;
}

}  // namespace framework
