#include "online/authentication/ZarnFacebookAuthenticationModule.h"

#include <stdexcept>
#include <utility>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/ZarnCacheSystem.h"

namespace online {

using Module = ZarnFacebookAuthenticationModule;

REGISTER_CLASS(ZarnFacebookAuthenticationModule,
               "Zarn.Core.Authentication.ZarnFacebookAuthenticationModule");

void Module::Init(engine::Shared<ZarnAuthenticationConfig> config) {
  ModuleType = ZarnAuthenticationType::Facebook;
  m_Cache = framework::ZarnCacheSystem::GetCacheLocal<ZarnFacebookAccountLocalCache>();
  if (!m_Cache) throw std::runtime_error("the list of records lacks ZarnFacebookAccountLocalCache");
  FacebookKit& kit = FacebookKit::Current();
  if (kit.IsInitialized()) {
    kit.ActivateApp();
  } else {
    kit.Init({this, &Module::OnInitCompleted}, {this, &Module::OnGameShown});
  }
}

void Module::OnInitCompleted() {
  FacebookKit& kit = FacebookKit::Current();
  if (kit.IsInitialized()) kit.ActivateApp();
  UpdateFacebookInfo(kit.IsLoggedIn());
}

void Module::OnGameShown(bool isShown) {
  engine::Time::SetScale(isShown ? 1 : 0);
}

void Module::Login(engine::Callback<> onCompleted) {
  m_OnLoginCompleted = std::move(onCompleted);
  FacebookKit& kit = FacebookKit::Current();
  if (kit.IsLoggedIn()) {
    UpdateFacebookInfo(true);
  } else {
    kit.LogInWithReadPermissions({"public_profile", "email"},
                                 {this, &Module::OnAuthCompletedCallback});
  }
}

void Module::OnAuthCompletedCallback(const FacebookKit::LoginResult& result) {
  const bool isLoggedIn = FacebookKit::Current().IsLoggedIn();
  if (isLoggedIn) {
    m_Cache->Data.PlayerFacebookID = result.Token.UserId;
    m_Cache->Data.PlayerFacebookToken = result.Token.TokenString;
    m_Cache->Save();
  }
  UpdateFacebookInfo(isLoggedIn);
}

void Module::UpdateFacebookInfo(bool isLoggedIn) {
  if (!isLoggedIn) return;
  FacebookKit::Current().Get("/me?fields=first_name,last_name,picture.width(125).height(125)",
                             {this, &Module::OnRequestInfoCompleted});
}

void Module::OnRequestInfoCompleted(const FacebookKit::Answer& answer) {
  if (answer.Error.empty()) m_OnLoginCompleted.Take()();
}

void Module::Logout() {
  m_Cache->SetDefault();
  if (FacebookKit::Current().IsLoggedIn()) FacebookKit::Current().LogOut();
}

}  // namespace online
