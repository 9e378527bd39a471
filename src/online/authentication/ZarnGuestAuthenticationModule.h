#pragma once

#include "online/authentication/ZarnAuthenticationSystem.h"

namespace online {

// Needs no account: the device itself is one.
class ZarnGuestAuthenticationModule : public ZarnBaseAuthenticationModule {
 public:
  const ZarnGuestAccountLocalCache::SerializableData& GuestCache() const { return m_Cache->Data; }
  // Once; the device keeps its id.
  void GenerateGuestID();

  void Init(engine::Shared<ZarnAuthenticationConfig> config) override;
  void Shutdown() override {}
  void Login(engine::Callback<> onCompleted) override;
  void Logout() override {}

 private:
  engine::Ref<ZarnGuestAccountLocalCache> m_Cache;
};

}  // namespace online
