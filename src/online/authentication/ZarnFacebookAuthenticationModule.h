#pragma once

#include "online/authentication/FacebookKit.h"
#include "online/authentication/ZarnAuthenticationSystem.h"

namespace online {

class ZarnFacebookAuthenticationModule : public ZarnBaseAuthenticationModule {
 public:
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
  void OnAuthCompletedCallback(const FacebookKit::LoginResult& result);
  void UpdateFacebookInfo(bool isLoggedIn);
  void OnRequestInfoCompleted(const FacebookKit::Answer& answer);

  engine::Ref<ZarnFacebookAccountLocalCache> m_Cache;
  engine::Callback<> m_OnLoginCompleted;
};

}  // namespace online
