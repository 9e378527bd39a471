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
// channel's lobby server and signs in with the access token, again after each lost connection.
class ChannelManager : public engine::Tracked {
 public:
  net::ChannelInfo CurrentChannel;
  engine::Callback<> OnLoginTokenResponse;  // signed in on the new server; the hall must join next
  engine::Callback<const net::ChannelListResponse&> OnChannelListResponse;
  engine::Event<bool> OnBusy;
  // The move was cancelled, and the player stays in the present channel.
  engine::Event<const std::string&> OnError;
  engine::Event<const std::string&> OnListError;  // the list could not be fetched
  // Disconnected from the old server, but the new one refuses the player or does not answer.
  engine::Event<const std::string&> OnStranded;

  void Initialize();
  void ChannelListRequest();
  void ChannelMoveRequest(int32_t lobbyNumber);
  // False if the player cannot move there. The reason is raised as an error.
  bool CheckChannelAvailable(int32_t lobbyNumber) const;

 private:
  // More than it takes to notice a lost connection.
  static constexpr float SecondsToSignIn = 15;

  void OnListResponse(const engine::Shared<net::ChannelListResponse>& response);
  void OnMoveResponse(const engine::Shared<net::ChannelMoveResponse>& response);
  void SignIn();
  void OnSignInResponse(const engine::Shared<net::LoginTokenResponse>& response);
  void OnSignInTimeOut(const std::string& message);
  void EndMove();

  engine::Ref<net::Channel::Manager> m_ClientModuleManager;
  engine::Ref<net::Authentication::Manager> m_AuthenticationSystem;
  online::RequestGuard m_ListGuard{OnBusy, OnListError};
  online::RequestGuard m_MoveGuard{OnBusy, OnError};
  engine::Event<const std::string&> m_OnSignInTimeOut;
  online::RequestGuard m_SignInGuard{OnBusy, m_OnSignInTimeOut, SecondsToSignIn};
  double m_RequestLastTime = 0;  // 0 if there was no request
  bool m_IsMoving = false;
};

}  // namespace social
