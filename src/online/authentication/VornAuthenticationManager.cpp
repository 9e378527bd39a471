/*
 * Signs players in and out through the Facebook and phone account SDKs and cleans up when a
 * session ends. A successful sign-in leads to OnLogin, which listens for the lobby's order to
 * disconnect. Such an order is stored and starts Logout, which forgets the saved login and match
 * and then raises OnLogoutOrDisconnected. PreOnLogout closes the connections, and PostOnLogout
 * clears the subscribers and reports the stored message.
 */
#include "online/authentication/VornAuthenticationManager.h"

#include <utility>

#include "data/cache/VornSessionLocalCache.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "online/authentication/FacebookKit.h"
#include "online/authentication/PlatformAccountKit.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"
#include "online/presence/LobbyPresence.h"

namespace online {

using engine::Ref;

REGISTER_CLASS(VornAuthenticationManager, "Zarn.Vorn.Authentication.VornAuthenticationManager");

void VornAuthenticationManager::Init() {
  GetObject().KeepAcrossScenes();
}

void VornAuthenticationManager::FacebookInitialize() {
  FacebookKit& kit = FacebookKit::Current();
  kit.SetActive(true);
  // The SDK is initialised only once. Later calls just activate the app again.
  if (kit.IsInitialized()) {
    kit.ActivateApp();
  } else {
    kit.Init({this, &VornAuthenticationManager::FacebookInitCallback},
             {this, &VornAuthenticationManager::OnGameShown});
  }
}

void VornAuthenticationManager::FacebookInitCallback() {
  // Init may also end without success, so the state is tested before the app is activated.
  if (FacebookKit::Current().IsInitialized()) FacebookKit::Current().ActivateApp();
}

void VornAuthenticationManager::OnGameShown(bool isShown) {
  // A time scale of 0 pauses the game while the SDK's screens hide it.
  engine::Time::SetScale(isShown ? 1 : 0);
}

void VornAuthenticationManager::FacebookLogin(FacebookCallback callback) {
  FacebookKit::Current().SetActive(true);
  FacebookKit::Current().LogInWithReadPermissions(
      {"public_profile", "email"}, [this, callback](const FacebookKit::LoginResult& result) {
        // The token is tested first, since only its presence means success. Without one, a
        // cancellation is told apart from an error.
        if (!result.Token.TokenString.empty()) {
          FacebookGetInfo(result.Token.TokenString, callback);
          // Runs without waiting for the profile request, so the lobby handler is set even if that
          // request fails later.
          OnLogin();
        } else if (result.IsCancelled) {
          callback(LoginResultType::Canceled, "", "", "", "");
        } else {
          callback(LoginResultType::Error, result.Error, "", "", "");
        }
      });
}

void VornAuthenticationManager::FacebookGetInfo(const std::string& token,
                                                FacebookCallback callback) {
  FacebookKit::Current().SetActive(true);
  // Captures by copy, because the answer may come after this function has returned and its
  // parameters are gone.
  FacebookKit::Current().Get("me?fields=id,name", [=](const FacebookKit::Answer& answer) {
    if (!answer.Error.empty()) return callback(LoginResultType::Error, answer.Error, "", "", "");
    const auto value = [&](const char* name) {
      const auto found = answer.Values.find(name);
      // A missing field becomes an empty text, and the login still counts as a success.
      return found == answer.Values.end() ? "" : found->second;
    };
    callback(LoginResultType::Success, "", token, value("id"), value("name"));
  });
}

void VornAuthenticationManager::FacebookLogout() {
  FacebookKit& kit = FacebookKit::Current();
  kit.SetActive(true);
  if (kit.IsLoggedIn()) kit.LogOut();
}

void VornAuthenticationManager::FacebookDeactivate() {
  FacebookKit::Current().SetActive(false);
}

void VornAuthenticationManager::GoogleLogin(GoogleCallback callback) {
  PlatformAccountKit::Current().SignIn(
      m_GoogleClientId, [this, callback](const PlatformAccountKit::Result& result) {
        if (result.How == PlatformAccountKit::Outcome::Completed) {
          callback(true, result.DisplayName, result.IdToken);
          return OnLogin();
        }
        if (result.How == PlatformAccountKit::Outcome::Failed) {
          // The error text is meant for logs only, so the caller gets the same answer as for a
          // cancelled sign-in.
          engine::LogWarning("The sign-in with the phone's account has failed: " + result.Error);
        }
        callback(false, "", "");
      });
}

void VornAuthenticationManager::GoogleSignOut() {
  PlatformAccountKit::Current().SignOut();
}

void VornAuthenticationManager::Logout(bool isDisconnectedOrError) {
  const auto account = framework::ZarnCacheSystem::GetCacheLocal<ZarnAuthenticationLocalCache>();
  // The login type must be read before SetDefault clears it, because it decides which SDK to sign
  // out of.
  if (account->Data.LoginType == ZarnAuthenticationType::Google) GoogleSignOut();
  if (account->Data.LoginType == ZarnAuthenticationType::Facebook) FacebookLogout();
  account->SetDefault();
  account->Save();
  // If the match goes on, the lobby calls the player again at the next login.
  const auto match = framework::ZarnCacheSystem::GetCacheLocal<data::VornSessionLocalCache>();
  match->SetDefault();
  match->Save();
  // With false, the subscribers are not told, and only the sign-out and the cleared caches remain.
  if (isDisconnectedOrError) OnLogoutOrDisconnected.Invoke();
}

void VornAuthenticationManager::OnLogin() {
  // Without a lobby manager at this moment, no handler for the disconnect order is set.
  if (const auto lobby = GetLobbyManager()) {
    lobby->SetCallBack(net::Lobby::MessageId::DisconnectRequest, this,
                       &VornAuthenticationManager::OnDisconnectFromLobby);
  }
}

void VornAuthenticationManager::OnDisconnectFromLobby(
    const engine::Shared<net::DisconnectRequest>& record) {
  // Stored before Logout, whose event may lead to PostOnLogout, where the message is read.
  disconnectResponse = record;
  Logout(true);
}

void VornAuthenticationManager::PreOnLogout(const std::function<void()>& done) {
  if (const auto lobby = GetLobbyManager()) {
    // Removed before the connection closes, so that a disconnect order arriving during this logout
    // does not start Logout again.
    lobby->UnsetCallback(net::Lobby::MessageId::DisconnectRequest);
  }
  if (const auto presence = LobbyPresence::Existing()) {
    // Presence is left and signed out before the lobby channel is disconnected below.
    presence->Leave();
    presence->SignOut();
  }
  if (const auto client = GetClientModule()) client->Disconnect(net::LobbyChannel);
  if (const auto user = data::UserCache()) {
    user->IsLoggedIn = false;
    user->ClearInGameInfo();
  }
  // Called last and in every case, even if there was no lobby, presence, client or user to clean
  // up.
  done();
}

void VornAuthenticationManager::PostOnLogout() {
  // Subscribers last for one session only and must subscribe again after the next login.
  OnLogoutOrDisconnected.Clear();
  // Takes the order and empties the member, so a later ordinary logout does not repeat an old
  // message. Without an order, OnLoggedOut receives nullopt.
  const auto order = std::exchange(disconnectResponse, nullptr);
  OnLoggedOut(order ? std::optional(order->DisconnectMessage) : std::nullopt);
}

Ref<net::ZarnUdpRakNetClientModule> VornAuthenticationManager::GetClientModule() {
  // Searches again whenever the stored reference is empty, so a module that appears later is still
  // found.
  if (!m_ClientModule) m_ClientModule = engine::FindFirst<net::ZarnUdpRakNetClientModule>();
  return m_ClientModule;
}

Ref<net::Lobby::Manager> VornAuthenticationManager::GetLobbyManager() {
  const auto client = GetClientModule();
  // Null without a client module, so callers test the result before use.
  return client ? client->GetManager<net::Lobby::Manager>() : nullptr;
}

}  // namespace online
