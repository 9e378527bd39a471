#include "online/authentication/ZarnAuthenticationSystem.h"

#include <stdexcept>

#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/ZarnCacheSystem.h"

namespace online {

using engine::Ref;

REGISTER_CLASS(ZarnAuthenticationConfig, "Zarn.Core.Authentication.ZarnAuthenticationConfig");
REGISTER_CLASS(ZarnAuthenticationSystem, "Zarn.Core.Authentication.ZarnAuthenticationSystem");

void ZarnAuthenticationSystem::Init(engine::Shared<framework::ZarnBaseConfig> config) {
  m_SystemName = "AuthenticationSystem";
  m_Cache = framework::ZarnCacheSystem::GetCacheLocal<ZarnAuthenticationLocalCache>();
  if (!m_Cache) throw std::runtime_error("the list of records lacks ZarnAuthenticationLocalCache");

  if (const auto known = config.As<ZarnAuthenticationConfig>()) {
    for (const std::string& name : known->ModuleList) {
      const auto module = GetObject().AddComponent(name).As<ZarnBaseAuthenticationModule>();
      if (module) m_ModuleList.push_back(module);
    }
    for (const Ref<ZarnBaseAuthenticationModule>& module : m_ModuleList) module->Init(known);
  }
  ZarnBaseSystem::Init(config);
}

void ZarnAuthenticationSystem::Shutdown() {
  ZarnBaseSystem::Shutdown();
  for (const Ref<ZarnBaseAuthenticationModule>& module : m_ModuleList) {
    if (module) module->Shutdown();
  }
  m_ModuleList.clear();
}

void ZarnAuthenticationSystem::SetLoginType(ZarnAuthenticationType type, bool singleBinding) {
  m_Cache->Data.LoginType = type;
  m_Cache->Save();
  if (!singleBinding) return;
  for (const Ref<ZarnBaseAuthenticationModule>& module : m_ModuleList) {
    if (module && module->ModuleType != type) module->Logout();
  }
}

void ZarnAuthenticationSystem::SetAgreement(bool value) {
  m_Cache->Data.HasAgreement = value;
  m_Cache->Save();
}

}  // namespace online
