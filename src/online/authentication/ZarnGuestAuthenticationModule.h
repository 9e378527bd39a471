#pragma once

#include "online/authentication/ZarnAuthenticationSystem.h"

namespace online {

// Signs in as a guest, with an id that this device generates.
class ZarnGuestAuthenticationModule : public ZarnBaseAuthenticationModule {
 public:
  const ZarnGuestAccountLocalCache::SerializableData& GuestCache() const { return m_Cache->Data; }
  // Generates the id only if the device has none yet.
  void GenerateGuestID();

  void Init(engine::Shared<ZarnAuthenticationConfig> config) override;
  void Shutdown() override {}
  void Login(engine::Callback<> onCompleted) override;
  void Logout() override {}

 private:
  engine::Ref<ZarnGuestAccountLocalCache> m_Cache;
};

}  // namespace online
