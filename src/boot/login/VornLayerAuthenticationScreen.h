#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "boot/login/LoginAttempt.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "online/authentication/ZarnAuthenticationLocalCache.h"

namespace engine {
class Button;
class InputField;
class Label;
class Object;
}  // namespace engine

namespace boot {

class HandOver;

// Signs the player in: with an account at the login server, then with the token from there at the
// lobby. An account that this device remembers signs in without being asked. Whatever fails leads
// back to the choice of accounts.
class VornLayerAuthenticationScreen : public framework::ZarnBaseDialog {
 public:
  // The callback runs once the lobby has accepted the player; true means that the account has no
  // character yet.
  void SetAuthenticationCompletedCallback(engine::Callback<bool> callback) {
    m_CompletedCallback = std::move(callback);
  }
  // Returns whether this is an automatic login with the remembered account.
  bool IsRelogin() const { return m_Attempt->IsRelogin(); }
  // Whether the game still offers the kind of account that this device remembers.
  bool GetStatusLoginType() const;
  // Whether the remembered account is a third-party account.
  bool IsExternalLogin() const;

  // Each starts an attempt.
  void GuestLogin();
  void FacebookLogin(bool isManual) { m_Attempt->FacebookLogin(isManual); }
  void GoogleLogin(bool isManual) { m_Attempt->GoogleLogin(isManual); }
  void PasswordLogin();
  void Relogin() { m_Attempt->Relogin(); }
  void CancelLogin() { m_Attempt->CancelLogin(); }

  // Shows the ways to sign in, once they are known and nothing else is under way.
  engine::Routine SwitchLoginDialog();
  // Called when the player wants to leave this screen for the title behind it.
  void CheckingActiveLobbyProgressbar();
  void HideCloseText();

  void ShowErrorDialog(const std::string& message, bool isShowErrorBackground,
                       engine::Callback<> onConfirm);
  // Shows an error, after which the player chooses a way to sign in again.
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
  engine::Routine SetSystem();
  void AssignButton();
  bool HasOneTapLogin() const;
  void SwitchPanel();
  void ShowPanels();
  void DisableAllLoginPanel();

  void ShowStep();
  void UpdateQueue(int estimatedTime, int queuePosition);
  void ShowFailure(LoginAttempt::Failure failure, const std::string& text);
  void OfferAccount(const LoginAttempt::Account& account);
  void OnCompleted(bool isFirstSetup);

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
  std::string m_ClientId;                 // The OAuth client id for the platform's sign-in.
  int32_t m_LoadingTimeoutDuration = 40;  // In seconds.

  engine::Ref<HandOver> m_HandOver;
  engine::Ref<LoginAttempt> m_Attempt;
  engine::Ref<online::ZarnAuthenticationLocalCache> m_LocalCache;
  engine::Callback<bool> m_CompletedCallback;
  engine::Callback<> m_OnConfirmClick;
  bool m_IsInit = false;
  bool m_IsPcPanelChosen = false;

  bool m_GuestLoginEnable = false;
  bool m_FacebookLoginEnabled = false;
  bool m_GoogleLoginEnabled = false;
  bool m_IsPasswordLoginEnabled = false;
};

}  // namespace boot
