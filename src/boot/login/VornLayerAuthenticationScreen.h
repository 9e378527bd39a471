#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"

namespace engine {
class Button;
class InputField;
class Label;
class Object;
}  // namespace engine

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

class VornControllerLayerMetadataManager;

enum class LoginCode { Success, NotSuccess, Timeout };

// Signs the player in: with an account at the login server, then with the token from there at the
// lobby. An account that this device remembers signs in without being asked. Whatever fails leads
// back to the choice of accounts.
class VornLayerAuthenticationScreen : public framework::ZarnBaseDialog {
 public:
  // Once the lobby has let the player in; true: the account has no character yet.
  void SetAuthenticationCompletedCallback(engine::Callback<bool> callback) {
    m_CompletedCallback = std::move(callback);
  }
  // Whether the account signs in, or has signed in, without the player's doing.
  bool IsRelogin() const { return m_IsRelogin; }
  // Whether the game still offers the kind of account that this device remembers.
  bool GetStatusLoginType() const;
  // Whether the remembered account is one with another company.
  bool IsExternalLogin() const;

  // Each starts an attempt.
  void GuestLogin();
  void FacebookLogin(bool isManual);
  void GoogleLogin(bool isManual);
  void PasswordLogin();
  void Relogin();
  void CancelLogin();

  // Shows the ways to sign in, once they are known and nothing else is under way.
  engine::Routine SwitchLoginDialog();
  // The player wants to leave the screen for what lies behind it.
  void CheckingActiveLobbyProgressbar();
  void HideCloseText();

  void ShowErrorDialog(const std::string& message, bool isShowErrorBackground,
                       engine::Callback<> onConfirm);
  // Leads back to the ways to sign in.
  void ShowErrorDialog(const std::string& errorText, bool isShowErrorBackground);

  void DialogShow() override;
  void OnCreate() override;
  void OnEnable() override;
  void OnFocus(bool hasFocus) override;

  FIELDS(BASE(ZarnBaseDialog), m_PcLoginDialog, m_PcIdInputField, m_PcPasswordInputField,
         m_PcLoginButton, m_PcSwitchButton, m_MobileSwitchButton, m_MobileLoginDialog,
         m_FacebookLoginDialog, m_GoogleLoginDialog, m_GuestLoginDialog, m_WaitingDialog,
         m_ErrorDialog, m_ErrorBackground, m_ErrorText, m_ErrorOKButton, m_QueueDialog,
         m_QueuePositionText, m_QueueTimeText, m_CloseMobileScreenText, m_ClientId,
         m_LoadingTimeoutDuration)
  OPERATIONS(&VornLayerAuthenticationScreen::GuestLogin,
             &VornLayerAuthenticationScreen::FacebookLogin,
             &VornLayerAuthenticationScreen::GoogleLogin,
             &VornLayerAuthenticationScreen::CancelLogin,
             &VornLayerAuthenticationScreen::CheckingActiveLobbyProgressbar)

 private:
  // Whom the attempt waits for.
  enum class Step { Nobody, OtherCompany, LoginServer, Queue, Farewell, Lobby };

  bool IsBusy() const;
  engine::Routine SetSystem();
  void SetCallbacks();
  void AssignButton();
  bool HasOneTapLogin() const;
  void SwitchPanel();
  void ShowPanels();
  void DisableAllLoginPanel();
  void Go(Step step);
  void SetLoadingDialog(bool isLoading);
  engine::Routine Loading();

  bool StartAttempt(online::ZarnAuthenticationType type);
  void HangUp();
  void EndAttempt();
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
  void UpdateQueue(int estimatedTime, int queuePosition);
  void LoginResult(LoginCode code, const std::string& errorText = "");
  // What players read about a refusal.
  static std::string ErrorText(const net::EmptyResponse& response);
  void ShowMaintenance(const std::string& message);

  void OnNetworkDisconnected(int channel);
  void OnConnectionLost(int channel);
  void OnUnreachable();
  void ConnectToRealtimeServer();
  void SendLoginToken();
  void OnLoginTokenResponse(const engine::Shared<net::LoginTokenResponse>& response);
  void AuthenCompleted(bool isFirstSetup);
  void RestoreLobbyAddress();

  engine::Ref<engine::Object> m_PcLoginDialog;
  engine::Ref<engine::InputField> m_PcIdInputField;
  engine::Ref<engine::InputField> m_PcPasswordInputField;
  engine::Ref<engine::Button> m_PcLoginButton;
  engine::Ref<engine::Button> m_PcSwitchButton;
  engine::Ref<engine::Button> m_MobileSwitchButton;
  engine::Ref<engine::Object> m_MobileLoginDialog;
  engine::Ref<engine::Object> m_FacebookLoginDialog;
  engine::Ref<engine::Object> m_GoogleLoginDialog;
  engine::Ref<engine::Object> m_GuestLoginDialog;
  engine::Ref<engine::Object> m_WaitingDialog;
  engine::Ref<engine::Object> m_ErrorDialog;
  engine::Ref<engine::Object> m_ErrorBackground;
  engine::Ref<engine::Label> m_ErrorText;
  engine::Ref<engine::Button> m_ErrorOKButton;
  engine::Ref<engine::Object> m_QueueDialog;
  engine::Ref<engine::Label> m_QueuePositionText;
  engine::Ref<engine::Label> m_QueueTimeText;
  engine::Ref<engine::Object> m_CloseMobileScreenText;
  std::string m_ClientId;  // of the web client that the platform's accounts sign in to
  int32_t m_LoadingTimeoutDuration = 40;  // s

  engine::Ref<VornControllerLayerMetadataManager> m_VornControllerLayerMetadataManager;
  engine::Ref<net::ZarnUdpRakNetClientModule> m_ClientModule;
  engine::Ref<net::Authentication::Manager> m_AuthenticationSystem;
  engine::Ref<online::ZarnAuthenticationLocalCache> m_LocalCache;
  engine::Callback<bool> m_CompletedCallback;
  engine::Callback<> m_OnConfirmClick;
  bool m_IsInit = false;
  bool m_IsRelogin = false;
  bool m_IsTimeout = false;
  bool m_IsPcPanelChosen = false;

  std::string m_GuestId;
  bool m_GuestLoginEnable = false;
  bool m_FacebookLoginEnabled = false;
  bool m_GoogleLoginEnabled = false;
  bool m_IsPasswordLoginEnabled = false;

  // The account that is being tried; it becomes the remembered one when the lobby lets it in.
  online::ZarnAuthenticationLocalCache::SerializableData m_Account;
  Step m_Step = Step::Nobody;
  engine::RoutineHandle m_Loading;
  std::string m_ServerIp;
  uint16_t m_ServerPort = 0;
  int64_t m_ServerTimeOffset = 0;
  // Where the lobby was before the login server named one.
  std::string m_LoginServerIp;
  uint16_t m_LoginServerPort = 0;
};

}  // namespace boot
