/*
 * Lists the lobby channels and moves the player from one to another. A move runs in stages: the
 * request is checked and sent, an accepted answer redirects the lobby connection, and once
 * connected the player signs in again with the stored access token. m_IsMoving spans the time from
 * the redirect to the end of the sign-in, and tells the connection handlers which events belong to
 * a move. Initialize must run before any request, as it fetches the managers that send them.
 */
#include "social/channels/ChannelManager.h"

#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "engine/text/Format.h"
#include "net/protocol/authentication/AuthenticationRecords.h"
#include "online/presence/LobbyPresence.h"
#include "online/requests/Requests.h"

namespace social {
namespace {

using data::ErrorMessageSystem;
using engine::Shared;
using Ids = net::Channel::MessageId;
using SignInIds = net::Authentication::MessageId;

constexpr int32_t MovedTooSoon = 4020001;
constexpr int32_t SameChannel = 4020002;
constexpr int Attempts = 20;  // one a second, so a move outlasts a short break of the line

}  // namespace

void ChannelManager::Initialize() {
  m_ClientModuleManager = online::ManagerOf<net::Channel::Manager>();
  m_ClientModuleManager->SetCallBack(Ids::ChannelListResponse, this,
                                     &ChannelManager::OnListResponse);
  m_ClientModuleManager->SetCallBack(Ids::ChannelMoveResponse, this,
                                     &ChannelManager::OnMoveResponse);
  m_AuthenticationSystem = online::ManagerOf<net::Authentication::Manager>();
  m_AuthenticationSystem->SetCallBack(SignInIds::LoginTokenResponse, this,
                                      &ChannelManager::OnSignInResponse);
  m_OnSignInTimeOut.Add(this, &ChannelManager::OnSignInTimeOut);
  // Fires for other connections too, hence both conditions. If the line breaks and returns during
  // a move, this signs in once more.
  online::ClientModule()->OnConnectSuccess.Add(this, [this](int channel) {
    if (m_IsMoving && channel == net::LobbyChannel) SignIn();
  });
  // VornNetworkManager informs the player and leads back to the start.
  online::ClientModule()->OnConnectFailed.Add(this, [this](int channel) {
    if (m_IsMoving && channel == net::LobbyChannel) EndMove();
  });
}

void ChannelManager::ChannelListRequest() {
  m_ClientModuleManager->SendData(Ids::ChannelListRequest, net::EmptyRequest(), net::LobbyChannel);
  m_ListGuard.Begin(Ids::ChannelListRequest);
}

void ChannelManager::ChannelMoveRequest(int32_t lobbyNumber) {
  if (!CheckChannelAvailable(lobbyNumber)) return;
  // The cooldown starts with the request, so a refused move uses it up as well. Unscaled time
  // keeps it independent of the game's time scale.
  m_RequestLastTime = engine::Time::UnscaledNow();
  net::ChannelMoveRequest request;
  request.LobbyNumber = lobbyNumber;
  m_ClientModuleManager->SendData(Ids::ChannelMoveRequest, request, net::LobbyChannel);
  m_MoveGuard.Begin(Ids::ChannelMoveRequest);
}

bool ChannelManager::CheckChannelAvailable(int32_t lobbyNumber) const {
  const double left = data::GameConfigModel::I().ChannelSelectionCooldown -
                      (engine::Time::UnscaledNow() - m_RequestLastTime);
  // A time of 0 means that no move was requested yet, so the first one is not held back. With a
  // cooldown of 10 seconds and a request 4 seconds ago, 6 are left and the move is refused.
  if (m_RequestLastTime > 0 && left > 0) {
    OnError(
        engine::Format(ErrorMessageSystem::I().Get(MovedTooSoon), engine::Format("{0:n0}", left)));
    return false;
  }
  if (lobbyNumber != CurrentChannel.LobbyNumber) return true;
  OnError(ErrorMessageSystem::I().Get(SameChannel));
  return false;
}

void ChannelManager::OnListResponse(const Shared<net::ChannelListResponse>& response) {
  response->Success ? OnChannelListResponse(*response)
                    : OnListError(online::ErrorTextOf(*response));
  m_ListGuard.End(Ids::ChannelListRequest);
}

void ChannelManager::OnMoveResponse(const Shared<net::ChannelMoveResponse>& response) {
  m_MoveGuard.End(Ids::ChannelMoveRequest);
  if (!response->Success) {
    // A refusal without error data ends quietly; in either case the player stays connected to the
    // present channel.
    if (response->ErrorData) OnError(online::ErrorTextOf(*response));
    return;
  }
  // Set before Redirect, so that the connection events it causes are recognised as part of the
  // move.
  m_IsMoving = true;
  OnBusy(true);
  // Presence ends before the old channel is left and starts again only after the new one has
  // accepted the sign-in.
  online::LobbyPresence::I().SignOut();
  online::ClientModule()->Redirect(net::LobbyChannel, response->Ip, response->Port, Attempts,
                                   net::ZarnUdpRakNetConstant::ConnectionTimeOut, nullptr, nullptr);
}

void ChannelManager::SignIn() {
  net::LoginTokenRequest request;
  request.AccessToken = data::UserCache()->AccessToken;
  m_AuthenticationSystem->SendData(SignInIds::LoginTokenRequest, request, net::LobbyChannel);
  m_SignInGuard.BeginQuietly(SignInIds::LoginTokenRequest);
}

void ChannelManager::OnSignInResponse(const Shared<net::LoginTokenResponse>& response) {
  m_SignInGuard.End(SignInIds::LoginTokenRequest);
  // Ends the busy state on success and failure alike, before listeners learn the outcome.
  EndMove();
  if (!response->Success) return OnStranded(online::ErrorTextOf(*response));
  online::LobbyPresence::I().SignIn(data::UserCache()->UserId());
  OnLoginTokenResponse();
}

void ChannelManager::OnSignInTimeOut(const std::string& message) {
  // With the line down the move stays open: a reconnect leads to SignIn, and a final failure to
  // EndMove. Only a timeout on a working connection leaves the player stranded.
  if (!online::IsConnected(net::LobbyChannel)) return;  // signs in again after the reconnect
  EndMove();
  OnStranded(message);
}

// Each way out of a started move comes through here, so that OnBusy(true) is matched by
// OnBusy(false).
void ChannelManager::EndMove() {
  m_IsMoving = false;
  OnBusy(false);
}

}  // namespace social
