/*
 * Declares the Facebook variant of the authentication module, which spreads one login over several
 * private callbacks.
 */
#pragma once

#include "boot/authentication/ZarnAuthenticationSystem.h"

namespace boot {

class ZarnFacebookAuthenticationModule : public ZarnBaseAuthenticationModule {
 public:
  // Call it after Init, which finds the cache. The reference shows later changes to the record
  // too.
  const ZarnFacebookAccountLocalCache::SerializableData& FacebookCache() const {
    return m_Cache->Data;
  }

  void Init(engine::Shared<ZarnAuthenticationConfig> config) override;
  void Shutdown() override {}
  void Login(engine::Callback<> onCompleted) override;
  void Logout() override;

 private:
  void OnInitCompleted();
  void OnGameShown(bool isShown);
  void OnAuthCompletedCallback();
  void UpdateFacebookInfo(bool isLoggedIn);
  void OnRequestInfoCompleted(const std::string& error);

  engine::Ref<ZarnFacebookAccountLocalCache> m_Cache;
  // Waits here from Login until the profile request has succeeded.
  engine::Callback<> m_OnLoginCompleted;
};

}  // namespace boot
