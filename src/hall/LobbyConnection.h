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

// Check: only to find out what the account owns.
enum class JoinReason { StartUp, Reconnect, ChannelMove, Check };

// Joins the lobby and waits for its answers, also after a lost connection, when LobbyPresence joins
// again. If the lobby refuses or does not answer, the player returns to the login.
class LobbyConnection : public engine::Tracked {
 public:
  // Raised when the answer is in the user cache.
  engine::Event<JoinReason> OnJoined;

  LobbyConnection(HallMessages& messages, BusyIndicator& busy);

  void AddScreens(framework::ScreenSet& screens);
  bool IsConnected() const;
  void JoinLobbyRequest(JoinReason reason);
  // Both ask what the account owns, by joining again. JoinAgain lets the player wait for the
  // answer.
  void Check();
  void JoinAgain();
  // Covers the hall while somebody waits for a server. The next connection hides it again. It
  // stays while the lobby is not connected.
  void ShowReconnectScreen(bool isShown) const;
  // Stores the account of an accepted join in the user cache.
  static void Remember(const net::JoinLobbyResponse& response);
  // The last answer; none before the first one.
  const engine::Shared<net::JoinLobbyResponse>& Response() const { return m_LobbyResponse; }
  // Call it when the player leaves the hall. After that, this class is not involved in a logout.
  void Stop();

 private:
  void AwaitAnswer(JoinReason reason);
  void OnJoinLobbyResponse(const engine::Shared<net::JoinLobbyResponse>& response);
  void Fail(const std::string& message);
  void OnLobbyDisconnected();

  HallMessages& m_Messages;
  engine::Event<bool> m_OnBusy;
  engine::Event<const std::string&> m_OnTimeOut;
  online::RequestGuard m_Guard{m_OnBusy, m_OnTimeOut};
  engine::Ref<framework::ZarnBaseDialog> m_LayerReconnect;
  engine::Shared<net::JoinLobbyResponse> m_LobbyResponse;
  JoinReason m_Reason = JoinReason::StartUp;
  int m_ErrorId = 0;  // of the last failure
  // Valid until the next logout, which removes all operations.
  std::optional<framework::OperationEvent::Handle> m_LogoutOperation;
};

}  // namespace hall
