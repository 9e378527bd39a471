#pragma once

#include <string>

#include "net/protocol/FeatureManagers.h"
#include "net/protocol/lobby/ChannelRecords.h"
#include "online/requests/RequestGuard.h"

namespace net {
struct LoginTokenResponse;
}

namespace social {

// Lists the hall's channels and moves the player to another: the lobby connection is redirected,
// and the player signs in there with the access token.
class ChannelManager : public engine::Tracked {
 public:
  net::ChannelInfo CurrentChannel;
  engine::Callback<> OnLoginTokenResponse;  // signed in on the new server; the hall joins next
  engine::Callback<const net::ChannelListResponse&> OnChannelListResponse;
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;      // the move is off, the player stays
  engine::Event<const std::string&> OnListError;  // there is no list to show
  engine::Event<const std::string&> OnStranded;   // the old server is left and the new one refuses

  void Initialize();
  void ChannelListRequest();
  void ChannelMoveRequest(int32_t lobbyNumber);
  // Raises the reason where it is not.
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
  double m_RequestLastTime = 0;  // 0: no move has been asked for
  bool m_IsMoving = false;
};

}  // namespace social
