#pragma once

#include <string>
#include <typeinfo>
#include <vector>

#include "engine/core/Callback.h"
#include "framework/core/ZarnBaseSystem.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"

namespace online {

class ZarnAuthenticationConfig : public framework::ZarnBaseConfig {
 public:
  std::vector<std::string> ModuleList;  // full class names, in order of creation
  FIELDS(BASE(ZarnBaseConfig), ModuleList)
};

// One way to sign in.
class ZarnBaseAuthenticationModule : public engine::Component {
 public:
  ZarnAuthenticationType ModuleType = ZarnAuthenticationType::None;

  virtual void Init(engine::Shared<ZarnAuthenticationConfig> config) = 0;
  virtual void Shutdown() = 0;
  // Calls back only when the player is signed in.
  virtual void Login(engine::Callback<> onCompleted) = 0;
  virtual void Logout() = 0;
};

// The ways to sign in on this device, and the account that it remembers.
class ZarnAuthenticationSystem : public framework::ZarnBaseSystem {
 public:
  // Returns the module of exactly this class, or none if it is not configured.
  template <class T>
  engine::Ref<T> GetModule() const {
    for (const engine::Ref<ZarnBaseAuthenticationModule>& held : m_ModuleList) {
      const ZarnBaseAuthenticationModule* module = held.Get();
      if (module != nullptr && typeid(*module) == typeid(T)) return held.As<T>();
    }
    return nullptr;
  }
  const ZarnAuthenticationLocalCache::SerializableData& UserCache() const { return m_Cache->Data; }
  // Stores the login type. With singleBinding, all other modules are logged out.
  void SetLoginType(ZarnAuthenticationType type, bool singleBinding);
  void SetAgreement(bool value);

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
  void Shutdown() override;

 private:
  std::vector<engine::Ref<ZarnBaseAuthenticationModule>> m_ModuleList;
  engine::Ref<ZarnAuthenticationLocalCache> m_Cache;
};

}  // namespace online
