#include <utility>

#include "boot/login/VornLayerAuthenticationScreen.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Log.h"
#include "engine/device/Device.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/authentication/AuthenticationRecords.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/authentication/VornAuthenticationManager.h"

// The way from the player's choice of an account into the lobby.
namespace boot {

using engine::Device;
using engine::Shared;
using framework::ZarnFramework;
using net::LobbyChannel;
using net::LoginChannel;
using net::ZarnUdpRakNetConstant;
using net::Authentication::MessageId;
using std::string;
using Screen = VornLayerAuthenticationScreen;
using Type = online::ZarnAuthenticationType;

namespace {

constexpr int32_t Maintenance = 1040012;

string CountText(int count) {
  return count > 9999 ? "9,999+" : engine::Format("{0:n0}", count);
}

}  // namespace

void Screen::SetCallbacks() {
  m_ClientModule = ZarnFramework::GetSystem<net::ZarnNetworkSystem>()
                       ->GetModule<net::ZarnUdpRakNetClientModule>();
  m_ClientModule->OnDisconnectNotification.Add(this, &Screen::OnNetworkDisconnected);
  m_ClientModule->OnConnectionLost.Add(this, &Screen::OnConnectionLost);
  m_AuthenticationSystem = m_ClientModule->GetManager<net::Authentication::Manager>();
  net::Authentication::Manager& server = *m_AuthenticationSystem;
  server.SetCallBack(MessageId::LoginTokenResponse, this, &Screen::OnLoginTokenResponse);
  server.SetCallBack(MessageId::LoginResponse, this, &Screen::OnLoginResponse);
  server.SetCallBack(MessageId::FacebookLoginResponse, this, &Screen::OnFacebookLoginResponse);
  server.SetCallBack(MessageId::GoogleLoginResponse, this, &Screen::OnGoogleLoginResponse);
  server.SetCallBack(MessageId::GuestLoginResponse, this, &Screen::OnGuestLoginResponse);
  for (const auto id :
       {MessageId::LoginQueueBroadcast, MessageId::FacebookLoginQueueBroadcast,
        MessageId::GoogleLoginQueueBroadcast, MessageId::GuestLoginQueueBroadcast}) {
    server.SetCallBack(id, this, &Screen::OnQueueingBroadcast);
  }
}

void Screen::SetLoadingDialog(bool isLoading) {
  m_Loading.Stop();
  if (isLoading) m_Loading = StartRoutine(Loading());
}

engine::Routine Screen::Loading() {
  // Not while the other company's own screens cover the game, which then stands still.
  co_await engine::Seconds(m_LoadingTimeoutDuration);
  LoginResult(LoginCode::Timeout);
}

bool Screen::StartAttempt(Type type) {
  if (IsBusy() || m_Step == Step::Queue) return false;
  online::VornGameAnalytics::LoginStart();
  m_IsTimeout = false;
  m_Account = {};
  m_Account.LoginType = type;
  return true;
}

void Screen::GuestLogin() {
  if (m_GuestId.empty() || !m_GuestLoginEnable || !StartAttempt(Type::Guest)) return;
  m_Account.SavedId = m_GuestId;
  SendLoginRequest();
}

void Screen::PasswordLogin() {
  m_IsRelogin = false;
  const string& id = m_PcIdInputField->Text();
  const string& password = m_PcPasswordInputField->Text();
  if (id.empty()) return m_PcIdInputField->BeginEdit();
  if (password.empty()) return m_PcPasswordInputField->BeginEdit();
  if (!StartAttempt(Type::Password)) return;
  m_Account.SavedId = id;
  m_Account.SavedPassword = password;
  SendLoginRequest();
}

void Screen::FacebookLogin(bool isManual) {
  if (!StartAttempt(Type::Facebook)) return;
  m_IsRelogin = !isManual;
  Go(Step::OtherCompany);
  online::VornAuthenticationManager::I().FacebookLogin({this, &Screen::FacebookLoginCallback});
}

void Screen::GoogleLogin(bool isManual) {
  if (!StartAttempt(Type::Google)) return;
  m_IsRelogin = !isManual;
  Go(Step::OtherCompany);
  online::VornAuthenticationManager::I().GoogleLogin({this, &Screen::GoogleLoginCallback});
}

void Screen::Relogin() {
  m_IsRelogin = true;
  SetLoadingDialog(true);
  const auto account = m_LocalCache->Data;
  switch (account.LoginType) {
    case Type::Guest:
      return GuestLogin();
    case Type::Facebook:
      return FacebookLogin(false);
    case Type::Google:
      return GoogleLogin(false);
    case Type::Password:
      if (!StartAttempt(Type::Password)) return;
      m_Account = account;
      return SendLoginRequest();
    default:
      return;
  }
}

// Whoever has not answered yet need not do so any more.
void Screen::HangUp() {
  m_ClientModule->Disconnect(LoginChannel);
  if (m_Step == Step::Lobby) m_ClientModule->Disconnect(LobbyChannel);
}

void Screen::CancelLogin() {
  HangUp();
  EndAttempt();
  RestoreLobbyAddress();
  ShowPanels();
}

void Screen::EndAttempt() {
  if (std::exchange(m_IsRelogin, false) && m_Account.LoginType == Type::Password) {
    // One press tries the remembered account again.
    m_IsPcPanelChosen = true;
    m_PcIdInputField->SetText(m_Account.SavedId);
    m_PcPasswordInputField->SetText(m_Account.SavedPassword);
  }
  SetLoadingDialog(false);
  Go(Step::Nobody);
}

void Screen::FacebookLoginCallback(online::LoginResultType resultType, const string& errorMessage,
                                   const string& token, const string& id, const string& name) {
  if (m_Step != Step::OtherCompany || m_Account.LoginType != Type::Facebook) return;
  online::VornAuthenticationManager& accounts = online::VornAuthenticationManager::I();
  switch (resultType) {
    case online::LoginResultType::Success:
      m_Account.SavedId = id;
      m_Account.SavedName = name;
      m_Account.SavedFbToken = token;
      return SendLoginRequest();
    case online::LoginResultType::Canceled:
      m_LocalCache->Data.LoginType = Type::None;
      accounts.Logout(false);
      return CancelLogin();
    case online::LoginResultType::Error:
      online::VornGameAnalytics::LoginFail(errorMessage);
      EndAttempt();
      ShowErrorDialog(errorMessage, true, [] {
        online::VornAuthenticationManager::I().FacebookLogout();
        online::VornAuthenticationManager::I().Logout(true);
      });
  }
}

void Screen::GoogleLoginCallback(bool isLoggedIn, const string& displayName, const string& token) {
  if (m_Step != Step::OtherCompany || m_Account.LoginType != Type::Google) return;
  if (!isLoggedIn) return CancelLogin();
  m_Account.SavedName = displayName;
  m_Account.SavedGoogleToken = token;
  SendLoginRequest();
}

void Screen::SendLoginRequest() {
  if (!m_Loading.IsRunning()) SetLoadingDialog(true);
  Go(Step::LoginServer);
  if (m_ClientModule->IsConnected(LoginChannel)) return SendRequest();
  m_ClientModule->Connect(LoginChannel, {this, &Screen::SendRequest},
                          {this, &Screen::OnUnreachable});
}

void Screen::SendRequest() {
  if (m_Step != Step::LoginServer) return;
  const auto send = [this](auto messageId, auto request) {
    request.DeviceId = m_GuestId;
    request.DeviceName = Device::Name();
    request.DeviceModel = Device::Model();
    request.DeviceOS = Device::SystemText();
    request.DevicePlatform = engine::EnumText(Device::Form());
    m_AuthenticationSystem->SendData(messageId, request, LoginChannel);
  };
  switch (m_Account.LoginType) {
    case Type::Facebook: {
      net::FacebookLoginRequest request;
      request.Token = m_Account.SavedFbToken;
      return send(MessageId::FacebookLoginRequest, request);
    }
    case Type::Google: {
      net::GoogleLoginRequest request;
      request.Token = m_Account.SavedGoogleToken;
      return send(MessageId::GoogleLoginRequest, request);
    }
    case Type::Password: {
      if (!ZarnUdpRakNetConstant::NetworkAddress()[LoginChannel].Crypto) {
        engine::LogWarning("The password travels over a connection that is not encrypted");
      }
      net::PasswordLoginRequest request;
      request.Id = m_Account.SavedId;
      request.Password = m_Account.SavedPassword;
      return send(MessageId::LoginRequest, request);
    }
    default:
      return send(MessageId::GuestLoginRequest, net::LoginRequest());
  }
}

void Screen::OnLoginResponse(const Shared<net::LoginResponse>& response) {
  OnAnswer(Type::Password, *response);
}
void Screen::OnGuestLoginResponse(const Shared<net::LoginResponse>& response) {
  OnAnswer(Type::Guest, *response);
}
void Screen::OnFacebookLoginResponse(const Shared<net::FacebookLoginResponse>& response) {
  OnAnswer(Type::Facebook, *response);
}
void Screen::OnGoogleLoginResponse(const Shared<net::GoogleLoginResponse>& response) {
  OnAnswer(Type::Google, *response);
}

void Screen::OnAnswer(Type type, const net::LoginResponse& response) {
  // Nothing says which request an answer is for.
  if (type != m_Account.LoginType) return;
  if (m_IsTimeout) return LoginResult(LoginCode::Timeout);
  if (m_Step != Step::LoginServer && m_Step != Step::Queue) return;
  if (!response.Success) {
    if (type == Type::Facebook) online::VornAuthenticationManager::I().FacebookLogout();
    if (type == Type::Google) online::VornAuthenticationManager::I().GoogleSignOut();
    if (response.Status() == Maintenance) return ShowMaintenance(ErrorText(response));
    return LoginResult(LoginCode::NotSuccess, ErrorText(response));
  }
  if (response.ErrorData) return;
  data::UserCache()->AccessToken = response.Token;
  m_ServerIp = response.Ip;
  m_ServerPort = response.Port;
  m_ServerTimeOffset = engine::Time::UnixSeconds() - response.Timestamp;
  LoginResult(LoginCode::Success);
}

string Screen::ErrorText(const net::EmptyResponse& response) {
  if (response.ErrorData) return data::ErrorMessageSystem::I().Get(response.Status());
  return data::LocalizeSystem::Get("LOGIN_UNKNOWN_ERROR", "An unknown error has occurred.");
}

void Screen::LoginResult(LoginCode code, const string& errorText) {
  switch (code) {
    case LoginCode::Success:
      if (!m_Loading.IsRunning()) SetLoadingDialog(true);
      Go(Step::Farewell);
      online::VornAuthenticationManager::I().OnLogin();
      return m_ClientModule->Disconnect(LoginChannel);
    case LoginCode::NotSuccess:
      m_LocalCache->SetDefault();
      m_LocalCache->Save();
      online::VornGameAnalytics::LoginFail("Unsuccess");
      return ShowErrorDialog(errorText, true);
    case LoginCode::Timeout:
      m_IsTimeout = true;
      online::VornGameAnalytics::LoginFail("Timeout");
      HangUp();
      return ShowErrorDialog(
          data::LocalizeSystem::Get("LOGIN_TIMEOUT",
                                    "The operation could not be completed due to a timeout."),
          true);
  }
}

void Screen::OnQueueingBroadcast(const Shared<net::QueueingResponse>& response) {
  if (m_Step != Step::LoginServer && m_Step != Step::Queue) return;
  SetLoadingDialog(false);
  UpdateQueue(response->EstimateTime, response->QueuePosition);
}

void Screen::UpdateQueue(int estimatedTime, int queuePosition) {
  Go(Step::Queue);
  const int minutes = estimatedTime / 60 + (estimatedTime % 60 > 0 ? 1 : 0);
  m_QueueTimeText->Text = CountText(minutes) + " " + data::LocalizeSystem::Get("MINUTE", "min");
  m_QueuePositionText->Text = CountText(queuePosition);
}

void Screen::OnUnreachable() {
  if (!IsBusy() && m_Step != Step::Queue) return;
  online::VornGameAnalytics::LoginFail(m_Step == Step::Lobby ? "LobbyServerUnreachable"
                                                             : "LoginServerUnreachable");
  LoginResult(LoginCode::Timeout);
}

void Screen::OnConnectionLost(int channel) {
  const bool isLogin = m_Step == Step::LoginServer || m_Step == Step::Queue;
  if (channel == LoginChannel ? isLogin : channel == LobbyChannel && m_Step == Step::Lobby) {
    OnUnreachable();
  }
}

// The login server has to be left before the lobby lets the player in.
void Screen::OnNetworkDisconnected(int channel) {
  if (channel == LoginChannel && m_Step == Step::Farewell) return ConnectToRealtimeServer();
  OnConnectionLost(channel);
}

void Screen::ConnectToRealtimeServer() {
  Go(Step::Lobby);
  if (m_ServerIp.empty()) return OnUnreachable();
  net::ZarnNetworkInformation& lobby = ZarnUdpRakNetConstant::NetworkAddress()[LobbyChannel];
  lobby.Ip = m_ServerIp;
  lobby.Port = m_ServerPort;
  m_ClientModule->Connect(LobbyChannel, {this, &Screen::SendLoginToken},
                          {this, &Screen::OnUnreachable});
}

void Screen::SendLoginToken() {
  if (m_Step != Step::Lobby) return;
  net::LoginTokenRequest request;
  request.AccessToken = data::UserCache()->AccessToken;
  m_AuthenticationSystem->SendData(MessageId::LoginTokenRequest, request, LobbyChannel);
}

void Screen::OnLoginTokenResponse(const Shared<net::LoginTokenResponse>& response) {
  if (m_Step != Step::Lobby) return;
  if (!response->Success || !response->Data) {
    online::VornGameAnalytics::LoginFail("IncorrectToken");
    return ShowErrorDialog(ErrorText(*response), true);
  }
  const int32_t userId = response->Data->UserId;
  // A guest's id is the key to the account, so the user's number stands for it.
  online::VornGameAnalytics::LoginSuccess(
      m_Account.LoginType == Type::Guest ? std::to_string(userId) : m_Account.SavedId);
  m_Account.IsAlreadyLogin = true;
  m_Account.HasAgreement = m_LocalCache->Data.HasAgreement;
  m_LocalCache->Data = m_Account;
  m_LocalCache->Save();

  data::VornUserCache& user = *data::UserCache();
  user.IsLoggedIn = true;
  user.SetUserId(userId);
  user.UserDataDict.Set(userId, response->Data);
  user.SocialLink = response->Data->SocialLink;
  user.ServerTimeOffset = m_ServerTimeOffset;
  user.LoginDay = engine::DateTime::FromUnixSeconds(engine::Time::UnixSeconds()).ToLocal().Day();
  framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>()->OnboardingIndex =
      response->OnboardingIndex;
  AuthenCompleted(response->IsFirstSetup);
}

void Screen::AuthenCompleted(bool isFirstSetup) {
  SetLoadingDialog(false);
  if (isFirstSetup)
    online::VornGameAnalytics::RegisterSuccess(engine::EnumText(m_Account.LoginType));
  m_CompletedCallback(isFirstSetup);
  Go(Step::Nobody);
  DialogHide();
}

// So that the next attempt starts like the first.
void Screen::RestoreLobbyAddress() {
  const net::ZarnNetworkInformation& lobby = ZarnUdpRakNetConstant::NetworkAddress()[LobbyChannel];
  if (lobby.Ip == m_LoginServerIp && lobby.Port == m_LoginServerPort) return;
  m_ClientModule->Redirect(LobbyChannel, m_LoginServerIp, m_LoginServerPort, nullptr, nullptr);
}

}  // namespace boot
