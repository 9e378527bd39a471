/*
 * Signs the player in through the Facebook kit in several steps, each started by the callback of
 * the one before. Login keeps the caller's callback, the kit logs in, the user id and token are
 * saved, and a profile request follows. The caller hears back when that request succeeds; a
 * cancelled login or a failed request does not call it.
 */
#include "boot/authentication/ZarnFacebookAuthenticationModule.h"

#include <stdexcept>
#include <utility>

#include "boot/authentication/FacebookKit.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/ZarnCacheSystem.h"

namespace boot {

using Module = ZarnFacebookAuthenticationModule;

REGISTER_CLASS(ZarnFacebookAuthenticationModule,
               "Zarn.Core.Authentication.ZarnFacebookAuthenticationModule");

void Module::Init(engine::Shared<ZarnAuthenticationConfig> config) {
  ModuleType = ZarnAuthenticationType::Facebook;
  m_Cache = framework::ZarnFramework::GetSystem<framework::ZarnCacheSystem>()
                ->CacheLocal()
                .GetCache<ZarnFacebookAccountLocalCache>();
  // Stops here at once, because the later methods use m_Cache without testing it.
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
  // A scale of 0 halts scaled game time while the kit's own screens cover the game.
  engine::Time::SetScale(isShown ? 1 : 0);
}

void Module::Login(engine::Callback<> onCompleted) {
  // Stored before the kit is called, because a kit may answer within the call, as the default one
  // in FacebookKit does.
  m_OnLoginCompleted = std::move(onCompleted);
  FacebookKit& kit = FacebookKit::Current();
  if (kit.IsLoggedIn()) {
    UpdateFacebookInfo(true);
  } else {
    kit.LogInWithReadPermissions({"public_profile", "email"},
                                 {this, &Module::OnAuthCompletedCallback});
  }
}

void Module::OnAuthCompletedCallback() {
  const FacebookKit& kit = FacebookKit::Current();
  if (kit.IsLoggedIn()) {
    const FacebookKit::AccessToken token = kit.CurrentAccessToken();
    m_Cache->Data.PlayerFacebookID = token.UserId;
    m_Cache->Data.PlayerFacebookToken = token.TokenString;
    m_Cache->Save();
  }
  UpdateFacebookInfo(kit.IsLoggedIn());
}

void Module::UpdateFacebookInfo(bool isLoggedIn) {
  if (!isLoggedIn) return;
  FacebookKit::Current().Get("/me?fields=first_name,last_name,picture.width(125).height(125)",
                             {this, &Module::OnRequestInfoCompleted});
}

void Module::OnRequestInfoCompleted(const std::string& error) {
  // The answer can also belong to the request that OnInitCompleted makes for a player who is still
  // logged in.
  if (error.empty()) m_OnLoginCompleted.Take()();
}

void Module::Logout() {
  m_Cache->SetDefault();
  if (FacebookKit::Current().IsLoggedIn()) FacebookKit::Current().LogOut();
}

}  // namespace boot
