/*
 * Runs the sign-in screen around a single LoginAttempt component: the buttons start an attempt,
 * and the attempt reports its steps, queue place, failures and success through callbacks set in
 * OnCreate, which decide what is visible. SetSystem, started by OnEnable, reads the config
 * switches and the remembered account and may start a relogin; SwitchLoginDialog waits for it
 * before showing a choice of logins. Errors share one dialog with one stored confirm callback,
 * which by default leads back to the panels.
 */
#include "boot/login/VornLayerAuthenticationScreen.h"

#include "boot/start/HandOver.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/core/ZarnFramework.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/servers/ForceUpdateSystem.h"
#include "ui/common/OpenLayer.h"

namespace boot {

using framework::ZarnFramework;
using std::string;
using Step = LoginAttempt::Step;
using Type = online::ZarnAuthenticationType;

REGISTER_CLASS(VornLayerAuthenticationScreen, "Zarn.Vorn.Layer.VornLayerAuthenticationScreen");

namespace {

// Caps the text, not the value: 9999 still shows in full, while 10000 and above become "9,999+".
string CountText(int count) {
  return count > 9999 ? "9,999+" : engine::Format("{0:n0}", count);
}

}  // namespace

void VornLayerAuthenticationScreen::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_HandOver = engine::FindFirst<HandOver>();
  AssignButton();
  DisableAllLoginPanel();
  m_ErrorDialog->SetActive(false);
  m_Attempt = GetObject().AddComponent<LoginAttempt>();
  m_Attempt->OnStepChanged = {this, &VornLayerAuthenticationScreen::ShowStep};
  m_Attempt->OnQueued = {this, &VornLayerAuthenticationScreen::UpdateQueue};
  m_Attempt->OnFailed = {this, &VornLayerAuthenticationScreen::ShowFailure};
  m_Attempt->OnCancelled = {this, &VornLayerAuthenticationScreen::ShowPanels};
  m_Attempt->OnReloginEnded = {this, &VornLayerAuthenticationScreen::OfferAccount};
  m_Attempt->OnCompleted = {this, &VornLayerAuthenticationScreen::OnCompleted};
  // No step change has been reported yet, so the queue and waiting dialogs are brought in line
  // with the new attempt by hand.
  ShowStep();
}

// The login goes on at once unless a guest account is used on a device that cannot keep its id. In
// that case the same continuation becomes the confirm callback, so the completed callback waits
// until the player has pressed OK on the warning.
void VornLayerAuthenticationScreen::OnCompleted(bool isFirstSetup) {
  const auto goOn = [this, isFirstSetup] {
    m_CompletedCallback(isFirstSetup);
    DialogHide();
  };
  const bool isGuest = m_LocalCache->Data.LoginType == Type::Guest;
  if (!isGuest || engine::Device::KeepsId()) return goOn();
  ShowErrorDialog(
      data::LocalizeSystem::Get(
          "LOGIN_GUEST_NOT_KEPT",
          "The game cannot save anything on this device. Free some space now, or this guest "
          "account will be lost when you close the game."),
      true, goOn);
}

// The flag stays false until SetSystem has read the config, so an earlier press does nothing.
void VornLayerAuthenticationScreen::GuestLogin() {
  if (m_GuestLoginEnable) m_Attempt->GuestLogin();
}

// Only the id is cleaned up; the password is passed on exactly as typed. An empty field gets the
// input focus instead of starting an attempt, the id first if both are empty.
void VornLayerAuthenticationScreen::PasswordLogin() {
  const string id = engine::CleanLine(m_PcIdInputField->Text());
  const string& password = m_PcPasswordInputField->Text();
  if (id.empty()) return m_PcIdInputField->BeginEdit();
  if (password.empty()) return m_PcPasswordInputField->BeginEdit();
  m_Attempt->PasswordLogin(id, password);
}

void VornLayerAuthenticationScreen::OnEnable() {
  if (!m_IsInit) StartRoutine(SetSystem());
}

void VornLayerAuthenticationScreen::AssignButton() {
  m_PcLoginButton->OnClick.Add(this, [this] {
    framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                       framework::UniversalSoundName::LogInInterface);
    PasswordLogin();
  });
  for (const auto& button : {m_PcSwitchButton, m_MobileSwitchButton}) {
    if (button) button->OnClick.Add(this, &VornLayerAuthenticationScreen::SwitchPanel);
  }
  m_ErrorOKButton->OnClick.Add(this, [this] {
    // The dialog must be inactive before the callback runs, because SwitchLoginDialog shows
    // nothing while an error is open. The callback is taken out of the member first, since it may
    // lead to another error that stores a new one there.
    m_ErrorDialog->SetActive(false);
    m_OnConfirmClick.Take()();
  });
}

// Runs until the network system exists and is initialised, and only then fetches the cache and
// sets up the attempt. The password login has no dialog switched here, because SwitchLoginDialog
// picks its panel from the flag.
engine::Routine VornLayerAuthenticationScreen::SetSystem() {
  online::VornAuthenticationManager::I().FacebookInitialize();
  if (!m_ClientId.empty()) online::VornAuthenticationManager::I().GoogleInitialize(m_ClientId);
  co_await engine::Until([] {
    const auto network = ZarnFramework::GetSystem<net::ZarnNetworkSystem>();
    return network && network->IsInit();
  });
  m_LocalCache = framework::ZarnCacheSystem::GetCacheLocal<online::ZarnAuthenticationLocalCache>();
  m_Attempt->Init(m_LoadingTimeoutDuration);

  const data::GameConfigModel& config = data::GameConfigModel::I();
  m_GuestLoginEnable = config.IsGuestLoginEnable;
  m_FacebookLoginEnabled = config.IsFacebookLoginEnabled;
  m_GoogleLoginEnabled = config.IsGoogleLoginEnabled;
  m_IsPasswordLoginEnabled = config.IsPasswordLoginEnabled;
  m_GuestLoginDialog->SetActive(m_GuestLoginEnable);
  m_FacebookLoginDialog->SetActive(m_FacebookLoginEnabled);
  m_GoogleLoginDialog->SetActive(m_GoogleLoginEnabled);

  if (m_LocalCache->Data.IsAlreadyLogin) {
    // A remembered account of a kind that the config has since turned off is forgotten, so the
    // player has to choose again.
    if (GetStatusLoginType()) {
      Relogin();
    } else {
      m_LocalCache->SetDefault();
    }
  }
  // Set last, so that a SwitchLoginDialog waiting for it finds a relogin already started and does
  // not show the panels over it.
  m_IsInit = true;
}

// Clearing comes before ShowPanels and wipes whatever OfferAccount filled in earlier, so a
// remembered password account must be offered after this call, not before.
void VornLayerAuthenticationScreen::DialogShow() {
  m_PcIdInputField->Clear();
  m_PcPasswordInputField->Clear();
  ZarnBaseDialog::DialogShow();
  ShowPanels();
}

void VornLayerAuthenticationScreen::OnFocus(bool hasFocus) {
  // The player has returned from the third party's application without an answer.
  const bool isWaiting = m_Attempt->CurrentStep() == Step::ThirdParty && !IsRelogin();
  // The attempt is not ended here. SwitchLoginDialog accepts the ThirdParty step as free, so the
  // player can choose again while the sign-in is still open.
  if (hasFocus && isWaiting && IsExternalLogin()) DialogShow();
}

// Reads the local cache, so it may be called only after SetSystem has fetched it. Types without a
// case, such as Trelix and iOS, count as not offered, even though IsExternalLogin knows them.
bool VornLayerAuthenticationScreen::GetStatusLoginType() const {
  switch (m_LocalCache->Data.LoginType) {
    case Type::Guest:
      return m_GuestLoginEnable;
    case Type::Facebook:
      return m_FacebookLoginEnabled;
    case Type::Google:
      return m_GoogleLoginEnabled;
    case Type::Password:
      return m_IsPasswordLoginEnabled;
    default:
      return false;
  }
}

bool VornLayerAuthenticationScreen::IsExternalLogin() const {
  const auto& account = m_LocalCache->Data;
  return account.IsAlreadyLogin &&
         (account.LoginType == Type::Facebook || account.LoginType == Type::Trelix ||
          account.LoginType == Type::Google || account.LoginType == Type::iOS);
}

bool VornLayerAuthenticationScreen::HasOneTapLogin() const {
  return m_GuestLoginEnable || m_FacebookLoginEnabled || m_GoogleLoginEnabled;
}

void VornLayerAuthenticationScreen::SwitchPanel() {
  // Without one-tap logins there is no panel to go back to, so the screen closes.
  if (!HasOneTapLogin()) return CheckingActiveLobbyProgressbar();
  m_IsPcPanelChosen = !m_IsPcPanelChosen;
  ShowPanels();
}

void VornLayerAuthenticationScreen::ShowPanels() {
  StartRoutine(SwitchLoginDialog());
}

engine::Routine VornLayerAuthenticationScreen::SwitchLoginDialog() {
  // The state is checked after this wait, not before it, because a relogin or an error may have
  // begun in the meantime.
  co_await engine::Until([this] { return m_IsInit; });
  const bool isFree =
      m_Attempt->CurrentStep() == Step::Idle || m_Attempt->CurrentStep() == Step::ThirdParty;
  if (!isFree || IsRelogin() || m_ErrorDialog->IsActive()) co_return;
  if (!HasOneTapLogin() && !m_IsPasswordLoginEnabled) {
    engine::LogError(
        "No kind of login is enabled; set IS_GUEST_LOGIN_ENABLE in the table GameConfig to 1");
    ShowErrorDialog(LoginAttempt::ErrorText({}), true,
                    [] { online::VornAuthenticationManager::I().Logout(true); });
    co_return;
  }
  // With guest and password login enabled, the mobile panel comes first and each SwitchPanel press
  // toggles between the two. With password login alone the PC panel is shown whatever was chosen,
  // and without password login the mobile panel is.
  const bool isPc = m_IsPasswordLoginEnabled && (m_IsPcPanelChosen || !HasOneTapLogin());
  m_PcLoginDialog->SetActive(isPc);
  m_MobileLoginDialog->SetActive(!isPc);
  if (m_MobileSwitchButton) m_MobileSwitchButton->GetObject().SetActive(m_IsPasswordLoginEnabled);
  // ShowStep keeps the waiting dialog up during the ThirdParty step, so it has to be hidden here
  // for the panels to be usable.
  m_WaitingDialog->SetActive(false);
}

void VornLayerAuthenticationScreen::DisableAllLoginPanel() {
  m_PcLoginDialog->SetActive(false);
  m_MobileLoginDialog->SetActive(false);
}

void VornLayerAuthenticationScreen::CheckingActiveLobbyProgressbar() {
  m_Attempt->EndAttempt();  // A third-party sign-in may still be open.
  if (m_HandOver) {
    m_HandOver->SetSwitchAuthenticationLayer();
  }
}

void VornLayerAuthenticationScreen::HideCloseText() {
  m_CloseMobileScreenText->SetActive(false);
}

// There is one dialog, so a second error replaces the text and the callback of one still open, and
// the earlier callback is never run. The caption is set anew on each call because the maintenance
// case changes it.
void VornLayerAuthenticationScreen::ShowErrorDialog(const string& message,
                                                    bool isShowErrorBackground,
                                                    engine::Callback<> onConfirm) {
  DisableAllLoginPanel();
  m_ErrorText->Text = message;
  m_ErrorBackground->SetActive(isShowErrorBackground);
  m_ErrorOKButton->SetCaption(data::LocalizeSystem::Get("CONFIRM", "OK"));
  m_ErrorDialog->SetActive(true);
  m_OnConfirmClick = std::move(onConfirm);
}

void VornLayerAuthenticationScreen::ShowErrorDialog(const string& errorText,
                                                    bool isShowErrorBackground) {
  ShowErrorDialog(errorText, isShowErrorBackground,
                  {this, &VornLayerAuthenticationScreen::ShowPanels});
}

void VornLayerAuthenticationScreen::ShowFailure(LoginAttempt::Failure failure, const string& text) {
  switch (failure) {
    case LoginAttempt::Failure::Retry:
      return ShowErrorDialog(text, true);
    case LoginAttempt::Failure::Unreachable:
      // Another server may answer, if there is a choice.
      return ShowErrorDialog(text, true, [this] {
        const auto servers = ZarnFramework::GetSystem<online::ForceUpdateSystem>();
        // With two or more servers the player goes to the start layer to pick another; with one,
        // or without the system, the login panels come back.
        servers && servers->ServerList().size() > 1 ? ui::OpenStartLayer() : ShowPanels();
      });
    case LoginAttempt::Failure::ThirdParty:
      return ShowErrorDialog(text, true, [] {
        online::VornAuthenticationManager::I().FacebookLogout();
        online::VornAuthenticationManager::I().Logout(true);
      });
    case LoginAttempt::Failure::Maintenance:
      ShowErrorDialog(text, true, [] { engine::Application::Current().Quit(); });
      // Has to follow ShowErrorDialog, which sets the caption back to OK.
      m_ErrorOKButton->SetCaption(data::LocalizeSystem::Get("LOGIN_QUIT", "Close the game"));
  }
}

// Hides the panels for any step but Idle, yet does not bring them back on Idle; that is left to
// ShowPanels, reached by cancelling or by confirming an error.
void VornLayerAuthenticationScreen::ShowStep() {
  const Step step = m_Attempt->CurrentStep();
  m_QueueDialog->SetActive(step == Step::Queue);
  m_WaitingDialog->SetActive(m_Attempt->IsBusy() || step == Step::ThirdParty);
  if (step != Step::Idle) DisableAllLoginPanel();
}

void VornLayerAuthenticationScreen::UpdateQueue(int estimatedTime, int queuePosition) {
  // Rounds up to whole minutes: 60 seconds give 1, 61 give 1 + 1 = 2, and 0 stays 0.
  const int minutes = estimatedTime / 60 + (estimatedTime % 60 > 0 ? 1 : 0);
  m_QueueTimeText->Text = CountText(minutes) + " " + data::LocalizeSystem::Get("MINUTE", "min");
  m_QueuePositionText->Text = CountText(queuePosition);
}

// Fills in the remembered account, so that one press tries it again.
void VornLayerAuthenticationScreen::OfferAccount(const LoginAttempt::Account& account) {
  // Makes SwitchLoginDialog pick the panel with the filled-in fields, provided password login is
  // enabled.
  m_IsPcPanelChosen = true;
  m_PcIdInputField->SetText(account.SavedId);
  m_PcPasswordInputField->SetText(account.SavedPassword);
}

}  // namespace boot
