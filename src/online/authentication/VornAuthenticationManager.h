#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/core/Callback.h"
#include "engine/reflect/Enum.h"
#include "framework/core/ZarnSingleton.h"
#include "framework/util/OperationEvent.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace net {
class ZarnUdpRakNetClientModule;
namespace Lobby {
class Manager;
}
}  // namespace net

namespace online {

ENUM(LoginResultType, int32_t, Success, Canceled, Error);

// Signs players in with the social network or the phone's own account, and logs them out.
class VornAuthenticationManager : public framework::ZarnSingleton<VornAuthenticationManager> {
 public:
  // Gives the outcome, an error message and, on success, the token, user id and user name.
  using FacebookCallback = engine::Callback<LoginResultType, const std::string&, const std::string&,
                                            const std::string&, const std::string&>;
  // Gives whether the sign-in succeeded and, if so, the display name and an id token.
  using GoogleCallback = engine::Callback<bool, const std::string&, const std::string&>;

  // Operations that must complete before a logout returns to the start scene. Each one is run only
  // once, so add it again for the next logout.
  framework::OperationEvent OnLogoutOrDisconnected{[this] { PostOnLogout(); },
                                                   [this](const auto& done) { PreOnLogout(done); }};
  // Called when a logout is complete, with the reason if the lobby has ordered it.
  engine::Callback<const std::optional<std::string>&> OnLoggedOut;
  // Holds the lobby's reason for disconnecting the player until it has been shown.
  engine::Shared<net::DisconnectRequest> disconnectResponse;
  std::string m_GoogleClientId;

  void FacebookInitialize();
  void FacebookLogin(FacebookCallback callback);
  // Completes a sign-in by fetching the user to whom the token belongs.
  void FacebookGetInfo(const std::string& token, FacebookCallback callback);
  void FacebookLogout();
  // Deactivates the SDK until its next use.
  void FacebookDeactivate();

  void GoogleInitialize(const std::string& clientId) { m_GoogleClientId = clientId; }
  void GoogleLogin(GoogleCallback callback);
  void GoogleSignOut();

  // Forgets the account on this device. The flag also ends the connection and leads back to the
  // start scene.
  void Logout(bool isDisconnectedOrError);
  // Starts handling the lobby's disconnect requests. Call it after every successful login.
  void OnLogin();
  void OnDisconnectFromLobby(const engine::Shared<net::DisconnectRequest>& record);

  void Init() override;

 private:
  void FacebookInitCallback();
  void OnGameShown(bool isShown);
  void PreOnLogout(const std::function<void()>& done);
  void PostOnLogout();
  engine::Ref<net::ZarnUdpRakNetClientModule> GetClientModule();
  engine::Ref<net::Lobby::Manager> GetLobbyManager();

  engine::Ref<net::ZarnUdpRakNetClientModule> m_ClientModule;
};

}  // namespace online
