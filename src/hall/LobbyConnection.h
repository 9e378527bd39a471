#pragma once

#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "engine/reflect/Shared.h"
#include "framework/util/OperationEvent.h"
#include "online/requests/RequestGuard.h"

namespace framework {
class ScreenSet;
class ZarnBaseDialog;
}  // namespace framework
namespace net {
struct JoinLobbyResponse;
}

namespace hall {

class BusyIndicator;
class HallMessages;

enum class JoinReason { StartUp, Reconnect, ChannelMove };

// Joins the lobby, and joins it again when a lost connection is back. A join that is refused or
// not answered leads back to the login.
class LobbyConnection : public engine::Tracked {
 public:
  // The answer is in the user cache by then.
  engine::Event<JoinReason> OnJoined;

  LobbyConnection(HallMessages& messages, BusyIndicator& busy);

  void AddScreens(framework::ScreenSet& screens);
  bool IsConnected() const;
  void JoinLobbyRequest(JoinReason reason);
  // Makes sure of what the account owns, as after a lost connection.
  void JoinAgain();
  // The latest answer; none until the first has come.
  const engine::Shared<net::JoinLobbyResponse>& Response() const { return m_LobbyResponse; }
  // The game is being closed.
  void LeaveLobby() const;
  // The hall is being left, and takes no more part in a logout.
  void Stop();

 private:
  void OnJoinLobbyResponse(const engine::Shared<net::JoinLobbyResponse>& response);
  void Fail(const std::string& message);
  void OnConnectionLost(int channel);
  void OnConnectSuccess(int channel);
  void OnLobbyDisconnected();
  void ShowReconnectScreen(bool isShown) const;

  HallMessages& m_Messages;
  BusyIndicator& m_Busy;
  engine::Event<bool> m_OnBusy;
  engine::Event<const std::string&> m_OnTimeOut;
  online::RequestGuard m_Guard{m_OnBusy, m_OnTimeOut};
  engine::Ref<framework::ZarnBaseDialog> m_LayerReconnect;
  engine::Shared<net::JoinLobbyResponse> m_LobbyResponse;
  JoinReason m_Reason = JoinReason::StartUp;
  bool m_IsLobbyLost = false;
  bool m_HasFailed = false;
  // Valid until a logout has run, which empties the list.
  std::optional<framework::OperationEvent::Handle> m_LogoutOperation;
};

}  // namespace hall
