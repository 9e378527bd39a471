#include "online/authentication/ZarnFacebookAuthenticationModule.h"

#include <stdexcept>
#include <utility>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/ZarnCacheSystem.h"

namespace online {

REGISTER_CLASS(ZarnFacebookAuthenticationModule,
               "Zarn.Core.Authentication.ZarnFacebookAuthenticationModule");

void ZarnFacebookAuthenticationModule::Init(engine::Shared<ZarnAuthenticationConfig> config) {
  ModuleType = ZarnAuthenticationType::Facebook;
  m_Cache = framework::ZarnCacheSystem::GetCacheLocal<ZarnFacebookAccountLocalCache>();
  if (!m_Cache) throw std::runtime_error("the list of records lacks ZarnFacebookAccountLocalCache");
  FacebookKit& kit = FacebookKit::Current();
  if (kit.IsInitialized()) {
    kit.ActivateApp();
  } else {
    kit.Init({this, &ZarnFacebookAuthenticationModule::OnInitCompleted},
             {this, &ZarnFacebookAuthenticationModule::OnGameShown});
  }
}

void ZarnFacebookAuthenticationModule::OnInitCompleted() {
  FacebookKit& kit = FacebookKit::Current();
  if (kit.IsInitialized()) kit.ActivateApp();
  UpdateFacebookInfo(kit.IsLoggedIn());
}

void ZarnFacebookAuthenticationModule::OnGameShown(bool isShown) {
  engine::Time::SetScale(isShown ? 1 : 0);
}

void ZarnFacebookAuthenticationModule::Login(engine::Callback<> onCompleted) {
  m_OnLoginCompleted = std::move(onCompleted);
  FacebookKit& kit = FacebookKit::Current();
  if (kit.IsLoggedIn()) {
    UpdateFacebookInfo(true);
  } else {
    kit.LogInWithReadPermissions(
        {"public_profile", "email"},
        {this, &ZarnFacebookAuthenticationModule::OnAuthCompletedCallback});
  }
}

void ZarnFacebookAuthenticationModule::OnAuthCompletedCallback(
    const FacebookKit::LoginResult& result) {
  const bool isLoggedIn = FacebookKit::Current().IsLoggedIn();
  if (isLoggedIn) {
    m_Cache->Data.PlayerFacebookID = result.Token.UserId;
    m_Cache->Data.PlayerFacebookToken = result.Token.TokenString;
    m_Cache->Save();
  }
  UpdateFacebookInfo(isLoggedIn);
}

void ZarnFacebookAuthenticationModule::UpdateFacebookInfo(bool isLoggedIn) {
  if (!isLoggedIn) return;
  FacebookKit::Current().Get("/me?fields=first_name,last_name,picture.width(125).height(125)",
                             {this, &ZarnFacebookAuthenticationModule::OnRequestInfoCompleted});
}

void ZarnFacebookAuthenticationModule::OnRequestInfoCompleted(const FacebookKit::Answer& answer) {
  if (answer.Error.empty()) m_OnLoginCompleted.Take()();
}

void ZarnFacebookAuthenticationModule::Logout() {
  m_Cache->SetDefault();
  if (FacebookKit::Current().IsLoggedIn()) FacebookKit::Current().LogOut();
}

}  // namespace online
