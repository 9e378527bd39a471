/*
 * Carries one login from the chosen account to a player admitted by the lobby. A login method
 * fills m_Account, at once or after a third-party sign-in, and the matching request goes to the
 * login server. Its answer supplies an access token and the lobby's address; the login channel is
 * then closed, the lobby connected and the token presented there. Network and sign-in callbacks
 * check m_Step, which is how those belonging to an ended attempt are dropped. One timer,
 * m_Loading, limits the waiting and is off in the queue. Init has to run before any login method.
 */
#include "boot/login/LoginAttempt.h"

#include <utility>

#include "data/cache/ServerTime.h"
#include "data/cache/VornPartySetupCache.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/device/Device.h"
#include "framework/cache/ZarnCacheSystem.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/authentication/AuthenticationRecords.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnNetworkSystem.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"
#include "online/analytics/VornGameAnalytics.h"
#include "online/authentication/VornAuthenticationManager.h"
#include "online/presence/LobbyPresence.h"

namespace boot {

using engine::Device;
using engine::Shared;
using framework::ZarnFramework;
using net::LobbyChannel;
using net::LoginChannel;
using net::ZarnUdpRakNetConstant;
using net::Authentication::MessageId;
using std::string;
using Type = online::ZarnAuthenticationType;

namespace {

// A refusal with this status becomes Failure::Maintenance in OnAnswer instead of Failure::Retry.
constexpr int32_t Maintenance = 1040012;

}  // namespace

void LoginAttempt::Init(int32_t timeoutSeconds) {
  m_TimeoutSeconds = timeoutSeconds;
  m_LocalCache = framework::ZarnCacheSystem::GetCacheLocal<online::ZarnAuthenticationLocalCache>();
  m_GuestId = Device::Id();
  SetCallbacks();
  // ConnectToRealtimeServer overwrites this entry of the address table, so its values are copied
  // now for RestoreLobbyAddress.
  const net::ZarnNetworkInformation& lobby = ZarnUdpRakNetConstant::NetworkAddress()[LobbyChannel];
  m_LoginServerIp = lobby.Ip;
  m_LoginServerPort = lobby.Port;
}

// Queue and ThirdParty do not count as busy. StartAttempt refuses during Queue by its own check
// but allows a new login during ThirdParty: a guest login started during a Facebook sign-in moves
// m_Step to LoginServer, and the late Facebook callback is then ignored.
bool LoginAttempt::IsBusy() const {
  return m_Step == Step::LoginServer || m_Step == Step::LeavingLoginServer || m_Step == Step::Lobby;
}

// The step is stored before listeners are called, so CurrentStep() already gives them the new
// value. They are also called when the step stays the same.
void LoginAttempt::SetStep(Step step) {
  m_Step = step;
  OnStepChanged();
}

// HangUp has to come first because it reads m_Step to decide whether the lobby is closed too, and
// EndAttempt resets that to Idle. Listeners of OnFailed therefore find the attempt already idle.
void LoginAttempt::Fail(Failure failure, const string& text) {
  HangUp();
  EndAttempt();
  OnFailed(failure, text);
  RestoreLobbyAddress();
}

void LoginAttempt::SetCallbacks() {
  m_ClientModule = ZarnFramework::GetSystem<net::ZarnNetworkSystem>()
                       ->GetModule<net::ZarnUdpRakNetClientModule>();
  m_ClientModule->OnDisconnectNotification.Add(this, &LoginAttempt::OnNetworkDisconnected);
  m_ClientModule->OnConnectionLost.Add(this, &LoginAttempt::OnConnectionLost);
  m_AuthenticationSystem = m_ClientModule->GetManager<net::Authentication::Manager>();
  net::Authentication::Manager& server = *m_AuthenticationSystem;
  server.SetCallBack(MessageId::LoginTokenResponse, this, &LoginAttempt::OnLoginTokenResponse);
  server.SetCallBack(MessageId::LoginResponse, this, &LoginAttempt::OnLoginResponse);
  server.SetCallBack(MessageId::FacebookLoginResponse, this,
                     &LoginAttempt::OnFacebookLoginResponse);
  server.SetCallBack(MessageId::GoogleLoginResponse, this, &LoginAttempt::OnGoogleLoginResponse);
  server.SetCallBack(MessageId::GuestLoginResponse, this, &LoginAttempt::OnGuestLoginResponse);
  // The queue message has a separate id for each login type, but its handling does not depend on
  // the type.
  for (const auto id :
       {MessageId::LoginQueueBroadcast, MessageId::FacebookLoginQueueBroadcast,
        MessageId::GoogleLoginQueueBroadcast, MessageId::GuestLoginQueueBroadcast}) {
    server.SetCallBack(id, this, &LoginAttempt::OnQueueingBroadcast);
  }
}

// Stopping the old routine first keeps at most one timer alive, and starting again grants the full
// time. Callers that want to keep the time already used check m_Loading.IsRunning() before
// calling.
void LoginAttempt::SetLoadingDialog(bool isLoading) {
  m_Loading.Stop();
  if (isLoading) m_Loading = StartRoutine(Loading());
}

engine::Routine LoginAttempt::Loading() {
  // Uses scaled time, which stops while a third-party sign-in covers the game.
  co_await engine::Seconds(m_TimeoutSeconds);
  // This leads through Fail to EndAttempt, which stops this very routine, so no work should be
  // added after the call.
  LoginResult(LoginCode::Timeout);
}

// Clears m_Account, so callers must fill in the credentials after this returns true. It leaves
// m_IsRelogin alone, which each login path sets or keeps for itself.
bool LoginAttempt::StartAttempt(Type type) {
  if (IsBusy() || m_Step == Step::Queue) return false;
  online::VornGameAnalytics::LoginStart();
  m_IsTimeout = false;
  m_Account = {};
  m_Account.LoginType = type;
  return true;
}

// Keeps m_IsRelogin as it is, since Relogin sets it before calling here. Without a device id no
// attempt starts.
void LoginAttempt::GuestLogin() {
  if (m_GuestId.empty() || !StartAttempt(Type::Guest)) return;
  m_Account.SavedId = m_GuestId;
  SendLoginRequest();
}

void LoginAttempt::PasswordLogin(const string& id, const string& password) {
  if (!StartAttempt(Type::Password)) return;
  m_IsRelogin = false;
  m_Account.SavedId = id;
  m_Account.SavedPassword = password;
  SendLoginRequest();
}

void LoginAttempt::FacebookLogin(bool isManual) {
  if (!StartAttempt(Type::Facebook)) return;
  m_IsRelogin = !isManual;
  // Set before the sign-in is started, because the callback rejects every other step, even if it
  // is called at once.
  SetStep(Step::ThirdParty);
  online::VornAuthenticationManager::I().FacebookLogin(
      {this, &LoginAttempt::FacebookLoginCallback});
}

void LoginAttempt::GoogleLogin(bool isManual) {
  if (!StartAttempt(Type::Google)) return;
  m_IsRelogin = !isManual;
  SetStep(Step::ThirdParty);
  online::VornAuthenticationManager::I().GoogleLogin({this, &LoginAttempt::GoogleLoginCallback});
}

// The timer starts here, before any third-party sign-in, whereas a manual login gets its timer
// only in SendLoginRequest.
void LoginAttempt::Relogin() {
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
      // The whole remembered record replaces the one that StartAttempt cleared. PasswordLogin is
      // not used because it would reset m_IsRelogin, and EndAttempt could then not report the
      // account through OnReloginEnded.
      m_Account = account;
      return SendLoginRequest();
    default:
      return;
  }
}

// Closes the connections whose answers are no longer wanted.
void LoginAttempt::HangUp() {
  m_ClientModule->Disconnect(LoginChannel);
  if (m_Step == Step::Lobby) m_ClientModule->Disconnect(LobbyChannel);
}

void LoginAttempt::CancelLogin() {
  HangUp();
  EndAttempt();
  RestoreLobbyAddress();
  OnCancelled();
}

// The exchange clears the flag for every login type but reports only password accounts, at most
// once per relogin. A successful login ends in AuthenCompleted instead and never comes through
// here.
void LoginAttempt::EndAttempt() {
  if (std::exchange(m_IsRelogin, false) && m_Account.LoginType == Type::Password) {
    OnReloginEnded(m_Account);
  }
  SetLoadingDialog(false);
  SetStep(Step::Idle);
}

void LoginAttempt::FacebookLoginCallback(online::LoginResultType resultType,
                                         const string& errorMessage, const string& token,
                                         const string& id, const string& name) {
  if (m_Step != Step::ThirdParty || m_Account.LoginType != Type::Facebook) return;
  online::VornAuthenticationManager& accounts = online::VornAuthenticationManager::I();
  switch (resultType) {
    case online::LoginResultType::Success:
      m_Account.SavedId = id;
      m_Account.SavedName = name;
      m_Account.SavedFbToken = token;
      return SendLoginRequest();
    case online::LoginResultType::Canceled:
      // With the type set to None, a later Relogin reaches its default case and does not open
      // Facebook again.
      m_LocalCache->Data.LoginType = Type::None;
      accounts.Logout(false);
      return CancelLogin();
    case online::LoginResultType::Error:
      online::VornGameAnalytics::LoginFail(errorMessage);
      Fail(Failure::ThirdParty, errorMessage);
  }
}

void LoginAttempt::GoogleLoginCallback(bool isLoggedIn, const string& displayName,
                                       const string& token) {
  if (m_Step != Step::ThirdParty || m_Account.LoginType != Type::Google) return;
  // Google reports only success or not, so each failure counts as a cancellation and no error text
  // is shown.
  if (!isLoggedIn) return CancelLogin();
  m_Account.SavedName = displayName;
  m_Account.SavedGoogleToken = token;
  SendLoginRequest();
}

void LoginAttempt::SendLoginRequest() {
  // A running timer is kept, so a resend does not extend the wait: with a limit of 30 seconds and
  // a connection lost after 12, 18 remain.
  if (!m_Loading.IsRunning()) SetLoadingDialog(true);
  SetStep(Step::LoginServer);
  if (m_ClientModule->IsConnected(LoginChannel)) return SendRequest();
  m_ClientModule->Connect(LoginChannel, {this, &LoginAttempt::SendRequest},
                          {this, &LoginAttempt::OnUnreachable});
}

void LoginAttempt::SendRequest() {
  // The connection may be established after the attempt was cancelled or failed; nothing is sent
  // then.
  if (m_Step != Step::LoginServer) return;
  // After a connection lost in the queue, OnConnectionLost has stopped the timer, and the wait for
  // the answer is measured from here.
  if (!m_Loading.IsRunning()) SetLoadingDialog(true);
  // Adds the device fields that all requests share. The request keeps its concrete type, so what
  // the case below has filled in is sent along.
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
    // Guests come here. The device id added by send is all that identifies them, so the request
    // has no fields of its own to fill.
    default:
      return send(MessageId::GuestLoginRequest, net::LoginRequest());
  }
}

// This handler and the three after it add the login type, known only from the message id, and
// share OnAnswer for the rest.
void LoginAttempt::OnLoginResponse(const Shared<net::LoginResponse>& response) {
  OnAnswer(Type::Password, *response);
}
void LoginAttempt::OnGuestLoginResponse(const Shared<net::LoginResponse>& response) {
  OnAnswer(Type::Guest, *response);
}
void LoginAttempt::OnFacebookLoginResponse(const Shared<net::FacebookLoginResponse>& response) {
  OnAnswer(Type::Facebook, *response);
}
void LoginAttempt::OnGoogleLoginResponse(const Shared<net::GoogleLoginResponse>& response) {
  OnAnswer(Type::Google, *response);
}

void LoginAttempt::OnAnswer(Type type, const net::LoginResponse& response) {
  // Responses contain no request id. A late one is recognised by its login type.
  if (type != m_Account.LoginType) return;
  // The flag stays set until the next StartAttempt, so an answer that comes after the time ran out
  // is not taken for a success.
  if (m_IsTimeout) return LoginResult(LoginCode::Timeout);
  // Queue is accepted because a waiting player gets the final answer to the request already sent,
  // without asking again.
  if (m_Step != Step::LoginServer && m_Step != Step::Queue) return;
  if (!response.Success) {
    if (type == Type::Facebook) online::VornAuthenticationManager::I().FacebookLogout();
    if (type == Type::Google) online::VornAuthenticationManager::I().GoogleSignOut();
    // Returns through Fail directly, so maintenance is not recorded as a failed login in the
    // analytics.
    if (response.Status() == Maintenance) return Fail(Failure::Maintenance, ErrorText(response));
    return LoginResult(LoginCode::NotSuccess, ErrorText(response));
  }
  if (response.ErrorData) return;
  data::UserCache()->AccessToken = response.Token;
  m_ServerIp = response.Ip;
  m_ServerPort = response.Port;
  // Device time minus server time, so it is positive when the device is ahead: 1000 on the device
  // and 940 in the response give 60. It reaches the user cache only when the lobby accepts the
  // token.
  m_ServerTimeOffset = engine::Time::UnixSeconds() - response.Timestamp;
  LoginResult(LoginCode::Success);
}

string LoginAttempt::ErrorText(const net::EmptyResponse& response) {
  if (response.ErrorData) return data::ErrorMessageSystem::I().Get(response.Status());
  return data::LocalizeSystem::Get("LOGIN_UNKNOWN_ERROR", "An unknown error has occurred.");
}

void LoginAttempt::LoginResult(LoginCode code, const string& errorText) {
  switch (code) {
    case LoginCode::Success:
      // The queue has stopped the timer, so a player coming from there gets the full time for the
      // lobby. Otherwise the time left from the login server has to suffice.
      if (!m_Loading.IsRunning()) SetLoadingDialog(true);
      // Has to precede Disconnect, since OnNetworkDisconnected goes on to the lobby only when it
      // finds this step.
      SetStep(Step::LeavingLoginServer);
      online::VornAuthenticationManager::I().OnLogin();
      return m_ClientModule->Disconnect(LoginChannel);
    case LoginCode::NotSuccess:
      online::VornGameAnalytics::LoginFail("Unsuccess");
      return Fail(Failure::Retry, errorText);
    case LoginCode::Timeout:
      m_IsTimeout = true;
      online::VornGameAnalytics::LoginFail("Timeout");
      return Fail(Failure::Unreachable,
                  data::LocalizeSystem::Get(
                      "LOGIN_TIMEOUT", "The operation could not be completed due to a timeout."));
  }
}

void LoginAttempt::OnQueueingBroadcast(const Shared<net::QueueingResponse>& response) {
  if (m_Step != Step::LoginServer && m_Step != Step::Queue) return;
  // Waiting in the queue has no limit here. Later broadcasts pass through the same way and update
  // the estimate and position.
  SetLoadingDialog(false);
  SetStep(Step::Queue);
  OnQueued(response->EstimateTime, response->QueuePosition);
}

// Records two failures, first the server that could not be reached and then the "Timeout" of
// LoginResult, and the player sees the timeout text.
void LoginAttempt::OnUnreachable() {
  if (!IsBusy()) return;
  online::VornGameAnalytics::LoginFail(m_Step == Step::Lobby ? "LobbyServerUnreachable"
                                                             : "LoginServerUnreachable");
  LoginResult(LoginCode::Timeout);
}

// Losing the lobby ends the attempt, while losing the login server makes it connect and send its
// request again.
void LoginAttempt::OnConnectionLost(int channel) {
  if (channel == LobbyChannel && m_Step == Step::Lobby) return OnUnreachable();
  if (channel != LoginChannel || (m_Step != Step::LoginServer && m_Step != Step::Queue)) return;
  // Read before SendLoginRequest, which changes the step to LoginServer.
  const bool wasToldToStay = m_Step == Step::Queue;
  SendLoginRequest();
  if (!wasToldToStay) return m_ClientModule->Prolong(LoginChannel, m_TimeoutSeconds);
  // Waits for the server as long as for every other lost one, and only then for its answer.
  SetLoadingDialog(false);
  m_ClientModule->Prolong(LoginChannel, data::GameConfigModel::I().MaxReconnectRetryCount);
}

// The lobby is contacted only after the connection to the login server has closed.
void LoginAttempt::OnNetworkDisconnected(int channel) {
  // Only the closing requested by LoginResult leads on to the lobby; any other is handled as a
  // lost connection.
  if (channel == LoginChannel && m_Step == Step::LeavingLoginServer)
    return ConnectToRealtimeServer();
  OnConnectionLost(channel);
}

void LoginAttempt::ConnectToRealtimeServer() {
  // Set before the address is checked, so that OnUnreachable names the lobby and not the login
  // server in the analytics.
  SetStep(Step::Lobby);
  if (m_ServerIp.empty()) return OnUnreachable();
  // Connect is given a channel and no address, so the new address must be written into the table
  // through this reference first.
  net::ZarnNetworkInformation& lobby = ZarnUdpRakNetConstant::NetworkAddress()[LobbyChannel];
  lobby.Ip = m_ServerIp;
  lobby.Port = m_ServerPort;
  m_ClientModule->Connect(LobbyChannel, {this, &LoginAttempt::SendLoginToken},
                          {this, &LoginAttempt::OnUnreachable});
}

void LoginAttempt::SendLoginToken() {
  if (m_Step != Step::Lobby) return;
  net::LoginTokenRequest request;
  request.AccessToken = data::UserCache()->AccessToken;
  m_AuthenticationSystem->SendData(MessageId::LoginTokenRequest, request, LobbyChannel);
}

void LoginAttempt::OnLoginTokenResponse(const Shared<net::LoginTokenResponse>& response) {
  if (m_Step != Step::Lobby) return;
  if (!response->Success || !response->Data) {
    online::VornGameAnalytics::LoginFail("IncorrectToken");
    return Fail(Failure::Retry, ErrorText(*response));
  }
  const int32_t userId = response->Data->UserId;
  // A guest's id is a secret that opens the account, so analytics gets the user id instead.
  online::VornGameAnalytics::LoginSuccess(
      m_Account.LoginType == Type::Guest ? std::to_string(userId) : m_Account.SavedId);
  m_Account.IsAlreadyLogin = true;
  // StartAttempt cleared m_Account, and the next line replaces the remembered record with it, so
  // the agreement has to be carried over or it would be lost.
  m_Account.HasAgreement = m_LocalCache->Data.HasAgreement;
  m_LocalCache->Data = m_Account;
  m_LocalCache->Save();

  data::VornUserCache& user = *data::UserCache();
  // The lobby is only now told what the player has done without a connection.
  int32_t& progress =
      framework::ZarnCacheSystem::GetCacheMemory<data::VornOnboardingCache>()->OnboardingIndex;
  // Local progress counts only if it belongs to this user and the account is not new, so UserId()
  // must be read before SetUserId below. With 5 stored locally and 3 from the lobby the result is
  // 5; for another user it is 3. The reference writes it back to the cache.
  const int32_t done = user.UserId() == userId && !response->IsFirstSetup ? progress : 0;
  progress = std::max(done, response->OnboardingIndex);
  user.IsLoggedIn = true;
  user.SetUserId(userId);
  user.UserDataDict.Set(userId, response->Data);
  user.SocialLink = response->Data->SocialLink;
  user.ServerTimeOffset = m_ServerTimeOffset;
  user.LoginDay = data::LocalServerTime().Day();
  online::LobbyPresence::I().SignIn(userId, response->IsFirstSetup);
  AuthenCompleted(response->IsFirstSetup);
}

void LoginAttempt::AuthenCompleted(bool isFirstSetup) {
  SetLoadingDialog(false);
  if (isFirstSetup)
    online::VornGameAnalytics::RegisterSuccess(engine::EnumText(m_Account.LoginType));
  // The step is still Lobby during this call, so a listener cannot start another attempt from it.
  // Neither HangUp nor RestoreLobbyAddress runs on this path, which leaves the lobby connected
  // under its new address.
  OnCompleted(isFirstSetup);
  SetStep(Step::Idle);
}

// Makes the next attempt start like the first.
void LoginAttempt::RestoreLobbyAddress() {
  // Changes nothing if the attempt ended before ConnectToRealtimeServer replaced the address.
  net::ZarnNetworkInformation& lobby = ZarnUdpRakNetConstant::NetworkAddress()[LobbyChannel];
  lobby.Ip = m_LoginServerIp;
  lobby.Port = m_LoginServerPort;
}

}  // namespace boot
