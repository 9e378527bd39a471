#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Shared.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"

namespace net {
class ZarnUdpRakNetClientModule;
struct EmptyResponse;
struct FacebookLoginResponse;
struct GoogleLoginResponse;
struct LoginResponse;
struct LoginTokenResponse;
struct QueueingResponse;
namespace Authentication {
class Manager;
}
}  // namespace net

namespace online {
enum class LoginResultType : int32_t;
}

namespace boot {

enum class LoginCode { Success, NotSuccess, Timeout };

// Signs an account in at the login server, then presents the resulting token to the lobby. It has
// no user interface: the login screen listens to its callbacks. One attempt runs at a time.
class LoginAttempt : public engine::Component {
 public:
  using Account = online::ZarnAuthenticationLocalCache::SerializableData;
  // What the attempt is waiting for.
  enum class Step { Idle, ThirdParty, LoginServer, Queue, LeavingLoginServer, Lobby };
  enum class Failure { Retry, Unreachable, ThirdParty, Maintenance };

  engine::Callback<> OnStepChanged;
  // Gives the estimated wait in seconds and the position in the queue.
  engine::Callback<int, int> OnQueued;
  // Gives the kind of failure and the message for the player.
  engine::Callback<Failure, const std::string&> OnFailed;
  engine::Callback<> OnCancelled;
  // Called when a remembered password account did not get in, before OnFailed or OnCancelled.
  engine::Callback<const Account&> OnReloginEnded;
  // Called once the lobby has let the player in; true means that the account has no character yet.
  engine::Callback<bool> OnCompleted;

  // Needs the network service. Seconds spent in the queue or with a third party do not count.
  void Init(int32_t timeoutSeconds);

  void GuestLogin();
  void FacebookLogin(bool isManual);
  void GoogleLogin(bool isManual);
  void PasswordLogin(const std::string& id, const std::string& password);
  // Signs in with the account that this device remembers.
  void Relogin();
  void CancelLogin();
  // Stops waiting without calling OnCancelled.
  void EndAttempt();

  Step CurrentStep() const { return m_Step; }
  // Returns whether a response from the login server or the lobby is pending.
  bool IsBusy() const;
  // Returns whether this is an automatic login with the remembered account.
  bool IsRelogin() const { return m_IsRelogin; }
  // Returns the localised message for a refused request.
  static std::string ErrorText(const net::EmptyResponse& response);

 private:
  void SetCallbacks();
  void SetStep(Step step);
  void SetLoadingDialog(bool isLoading);
  engine::Routine Loading();
  bool StartAttempt(online::ZarnAuthenticationType type);
  void HangUp();
  void Fail(Failure failure, const std::string& text);

  void FacebookLoginCallback(online::LoginResultType resultType, const std::string& errorMessage,
                             const std::string& token, const std::string& id,
                             const std::string& name);
  void GoogleLoginCallback(bool isLoggedIn, const std::string& displayName,
                           const std::string& token);
  void SendLoginRequest();
  void SendRequest();

  void OnLoginResponse(const engine::Shared<net::LoginResponse>& response);
  void OnFacebookLoginResponse(const engine::Shared<net::FacebookLoginResponse>& response);
  void OnGoogleLoginResponse(const engine::Shared<net::GoogleLoginResponse>& response);
  void OnGuestLoginResponse(const engine::Shared<net::LoginResponse>& response);
  void OnAnswer(online::ZarnAuthenticationType type, const net::LoginResponse& response);
  void OnQueueingBroadcast(const engine::Shared<net::QueueingResponse>& response);
  void LoginResult(LoginCode code, const std::string& errorText = "");

  void OnNetworkDisconnected(int channel);
  void OnConnectionLost(int channel);
  void OnUnreachable();
  void ConnectToRealtimeServer();
  void SendLoginToken();
  void OnLoginTokenResponse(const engine::Shared<net::LoginTokenResponse>& response);
  void AuthenCompleted(bool isFirstSetup);
  void RestoreLobbyAddress();

  engine::Ref<net::ZarnUdpRakNetClientModule> m_ClientModule;
  engine::Ref<net::Authentication::Manager> m_AuthenticationSystem;
  engine::Ref<online::ZarnAuthenticationLocalCache> m_LocalCache;
  int32_t m_TimeoutSeconds = 0;
  std::string m_GuestId;

  // The account that is being tried; it becomes the remembered one when the lobby lets it in.
  Account m_Account;
  Step m_Step = Step::Idle;
  bool m_IsRelogin = false;
  bool m_IsTimeout = false;
  engine::RoutineHandle m_Loading;
  std::string m_ServerIp;
  uint16_t m_ServerPort = 0;
  int64_t m_ServerTimeOffset = 0;
  // The lobby's address until the login server names another one.
  std::string m_LoginServerIp;
  uint16_t m_LoginServerPort = 0;
};

}  // namespace boot
