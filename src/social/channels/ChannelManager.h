#pragma once

#include <string>

#include "net/protocol/FeatureManagers.h"
#include "net/protocol/lobby/ChannelRecords.h"
#include "online/requests/RequestGuard.h"

namespace net {
struct LoginTokenResponse;
}

namespace social {

// Lists the channels of the hall, and moves the player to another one. For that, it connects to the
// channel's lobby server and signs in with the access token.
class ChannelManager : public engine::Tracked {
 public:
  net::ChannelInfo CurrentChannel;
  engine::Callback<> OnLoginTokenResponse;  // signed in on the new server; the hall must join next
  engine::Callback<const net::ChannelListResponse&> OnChannelListResponse;
  engine::Event<bool> OnBusy;
  // The move was cancelled, and the player stays in the present channel.
  engine::Event<const std::string&> OnError;
  engine::Event<const std::string&> OnListError;  // the list could not be fetched
  // Disconnected from the old server, but refused by the new one.
  engine::Event<const std::string&> OnStranded;

  void Initialize();
  void ChannelListRequest();
  void ChannelMoveRequest(int32_t lobbyNumber);
  // False if the player cannot move there. The reason is raised as an error.
  bool CheckChannelAvailable(int32_t lobbyNumber) const;
  bool IsMoving() const { return m_IsMoving; }

 private:
  void OnListResponse(const engine::Shared<net::ChannelListResponse>& response);
  void OnMoveResponse(const engine::Shared<net::ChannelMoveResponse>& response);
  void SignIn();
  void OnSignInResponse(const engine::Shared<net::LoginTokenResponse>& response);
  void OnRedirectFailed();
  void EndMove();

  engine::Ref<net::Channel::Manager> m_ClientModuleManager;
  engine::Ref<net::Authentication::Manager> m_AuthenticationSystem;
  online::RequestGuard m_ListGuard{OnBusy, OnListError};
  online::RequestGuard m_MoveGuard{OnBusy, OnError};
  online::RequestGuard m_SignInGuard{OnBusy, OnStranded};
  double m_RequestLastTime = 0;  // 0 if there was no request
  bool m_IsMoving = false;
};

}  // namespace social
