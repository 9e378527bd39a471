#include "online/authentication/ZarnGuestAuthenticationModule.h"

#include <stdexcept>

#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Base64.h"
#include "framework/cache/ZarnCacheSystem.h"

namespace online {

REGISTER_CLASS(ZarnGuestAuthenticationModule,
               "Zarn.Core.Authentication.ZarnGuestAuthenticationModule");

void ZarnGuestAuthenticationModule::Init(engine::Shared<ZarnAuthenticationConfig> config) {
  ModuleType = ZarnAuthenticationType::Guest;
  m_Cache = framework::ZarnCacheSystem::GetCacheLocal<ZarnGuestAccountLocalCache>();
  if (!m_Cache) throw std::runtime_error("the list of records lacks ZarnGuestAccountLocalCache");
}

void ZarnGuestAuthenticationModule::Login(engine::Callback<> onCompleted) {
  GenerateGuestID();
  onCompleted();
}

void ZarnGuestAuthenticationModule::GenerateGuestID() {
  std::string& id = m_Cache->Data.PlayerGuestID;
  if (!id.empty()) return;
  const auto now = uint64_t(engine::Time::UnixMilliseconds());
  std::string bytes;
  for (int shift = 0; shift < 64; shift += 8) bytes += char(now >> shift & 0xff);
  id = engine::Device::Id() + engine::EncodeBase64(bytes);
  m_Cache->Save();
}

}  // namespace online
