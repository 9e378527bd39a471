#include "boot/login/VornLayerAuthenticationScreen.h"

#include "boot/start/VornControllerLayerMetadataManager.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/core/ZarnFramework.h"
#include "framework/sound/SoundManager.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetConstant.h"
#include "online/authentication/VornAuthenticationManager.h"

namespace boot {

using framework::ZarnFramework;
using net::ZarnUdpRakNetConstant;
using std::string;
using Screen = VornLayerAuthenticationScreen;
using Type = online::ZarnAuthenticationType;

REGISTER_CLASS(VornLayerAuthenticationScreen, "Zarn.Vorn.Layer.VornLayerAuthenticationScreen");

void Screen::OnCreate() {
  ZarnBaseDialog::OnCreate();
  m_VornControllerLayerMetadataManager = engine::FindFirst<VornControllerLayerMetadataManager>();
  AssignButton();
  DisableAllLoginPanel();
  m_ErrorDialog->SetActive(false);
  Go(Step::Nobody);
}

void Screen::OnEnable() {
  if (!m_IsInit) StartRoutine(SetSystem());
}

void Screen::AssignButton() {
  m_PcLoginButton->OnClick.Add(this, [this] {
    framework::SoundManager::PlayAudio(framework::SoundType::SoundEffect,
                                       framework::UniversalSoundName::LogInInterface);
    PasswordLogin();
  });
  for (const auto& button : {m_PcSwitchButton, m_MobileSwitchButton}) {
    if (button) button->OnClick.Add(this, &Screen::SwitchPanel);
  }
  m_ErrorOKButton->OnClick.Add(this, [this] {
    m_ErrorDialog->SetActive(false);
    m_OnConfirmClick.Take()();
  });
}

engine::Routine Screen::SetSystem() {
  online::VornAuthenticationManager::I().FacebookInitialize();
  if (!m_ClientId.empty()) online::VornAuthenticationManager::I().GoogleInitialize(m_ClientId);
  co_await engine::Until([] {
    const auto network = ZarnFramework::GetSystem<net::ZarnNetworkSystem>();
    return network && network->IsInit();
  });
  m_LocalCache = framework::ZarnCacheSystem::GetCacheLocal<online::ZarnAuthenticationLocalCache>();
  SetCallbacks();
  const net::ZarnNetworkInformation& lobby =
      ZarnUdpRakNetConstant::NetworkAddress()[net::LobbyChannel];
  m_LoginServerIp = lobby.Ip;
  m_LoginServerPort = lobby.Port;
  m_GuestId = engine::Device::Id();

  const data::GameConfigModel& config = data::GameConfigModel::I();
  m_GuestLoginEnable = config.IsGuestLoginEnable;
  m_FacebookLoginEnabled = config.IsFacebookLoginEnabled;
  m_GoogleLoginEnabled = config.IsGoogleLoginEnabled;
  m_IsPasswordLoginEnabled = config.IsPasswordLoginEnabled;
  m_GuestLoginDialog->SetActive(m_GuestLoginEnable);
  m_FacebookLoginDialog->SetActive(m_FacebookLoginEnabled);
  m_GoogleLoginDialog->SetActive(m_GoogleLoginEnabled);

  if (m_LocalCache->Data.IsAlreadyLogin) {
    if (GetStatusLoginType()) {
      Relogin();
    } else {
      m_LocalCache->SetDefault();
    }
  }
  m_IsInit = true;
}

void Screen::DialogShow() {
  m_PcIdInputField->Clear();
  m_PcPasswordInputField->Clear();
  ZarnBaseDialog::DialogShow();
  ShowPanels();
}

void Screen::OnFocus(bool hasFocus) {
  // The player has come back from the other company's application without an answer.
  const bool isWaiting = m_Step == Step::OtherCompany && !m_IsRelogin;
  if (hasFocus && isWaiting && IsExternalLogin()) DialogShow();
}

bool Screen::GetStatusLoginType() const {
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

bool Screen::IsExternalLogin() const {
  const auto& account = m_LocalCache->Data;
  return account.IsAlreadyLogin &&
         (account.LoginType == Type::Facebook || account.LoginType == Type::Trelix ||
          account.LoginType == Type::Google || account.LoginType == Type::iOS);
}

bool Screen::HasOneTapLogin() const {
  return m_GuestLoginEnable || m_FacebookLoginEnabled || m_GoogleLoginEnabled;
}

void Screen::SwitchPanel() {
  // Back means out where there is no other panel.
  if (!HasOneTapLogin()) return CheckingActiveLobbyProgressbar();
  m_IsPcPanelChosen = !m_IsPcPanelChosen;
  ShowPanels();
}

void Screen::ShowPanels() {
  StartRoutine(SwitchLoginDialog());
}

engine::Routine Screen::SwitchLoginDialog() {
  co_await engine::Until([this] { return m_IsInit; });
  const bool isFree = m_Step == Step::Nobody || m_Step == Step::OtherCompany;
  if (!isFree || m_IsRelogin || m_ErrorDialog->IsActive()) co_return;
  if (!HasOneTapLogin() && !m_IsPasswordLoginEnabled) {
    engine::LogError("The game's configuration enables no way to log in");
    ShowErrorDialog(ErrorText({}), true,
                    [] { online::VornAuthenticationManager::I().Logout(true); });
    co_return;
  }
  const bool isPc = m_IsPasswordLoginEnabled && (m_IsPcPanelChosen || !HasOneTapLogin());
  m_PcLoginDialog->SetActive(isPc);
  m_MobileLoginDialog->SetActive(!isPc);
  if (m_MobileSwitchButton) m_MobileSwitchButton->GetObject().SetActive(m_IsPasswordLoginEnabled);
  m_WaitingDialog->SetActive(false);
}

void Screen::DisableAllLoginPanel() {
  m_PcLoginDialog->SetActive(false);
  m_MobileLoginDialog->SetActive(false);
}

void Screen::CheckingActiveLobbyProgressbar() {
  EndAttempt();  // another company may still be asked
  if (m_VornControllerLayerMetadataManager) {
    m_VornControllerLayerMetadataManager->SetSwitchAuthenticationLayer();
  }
}

void Screen::HideCloseText() {
  m_CloseMobileScreenText->SetActive(false);
}

bool Screen::IsBusy() const {
  return m_Step == Step::LoginServer || m_Step == Step::Farewell || m_Step == Step::Lobby;
}

void Screen::Go(Step step) {
  m_Step = step;
  m_QueueDialog->SetActive(step == Step::Queue);
  m_WaitingDialog->SetActive(IsBusy() || step == Step::OtherCompany);
  if (step != Step::Nobody) DisableAllLoginPanel();
}

void Screen::ShowErrorDialog(const string& message, bool isShowErrorBackground,
                             engine::Callback<> onConfirm) {
  DisableAllLoginPanel();
  m_ErrorText->Text = message;
  m_ErrorBackground->SetActive(isShowErrorBackground);
  m_ErrorOKButton->SetCaption(data::LocalizeSystem::Get("CONFIRM", "OK"));
  m_ErrorDialog->SetActive(true);
  m_OnConfirmClick = std::move(onConfirm);
}

void Screen::ShowErrorDialog(const string& errorText, bool isShowErrorBackground) {
  EndAttempt();
  ShowErrorDialog(errorText, isShowErrorBackground, {this, &Screen::ShowPanels});
  RestoreLobbyAddress();
}

void Screen::ShowMaintenance(const string& message) {
  EndAttempt();
  ShowErrorDialog(message, true, [] { engine::Application::Current().Quit(); });
  m_ErrorOKButton->SetCaption(data::LocalizeSystem::Get("LOGIN_QUIT", "Close the game"));
}

}  // namespace boot
