#pragma once

#include <string>

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"

namespace battleground {
struct MatchState;
}  // namespace battleground

namespace net {
struct DisconnectRequest;
}  // namespace net

namespace battleground {

// The ways out of a match: to the hall, by the player's choice or on the server's order, and to the
// title when the session is lost. Each changes the layer, and the layer's shut-down cleans up.
class MatchExit : public engine::Tracked {
 public:
  // The match has ended on this client without a result.
  engine::Event<> OnAborted;

  explicit MatchExit(const MatchState& state);

  // Marks the match as over and closes the battle channel.
  static void EndMatch();
  // Also informs the battle server, unless the match is over.
  void ReturnToCommunityHall();
  // The battle server has removed the local user.
  void OnClientDisconnect();
  // Shows the player why the match cannot continue, and then returns to the hall.
  void Abort(const std::string& reason);

 private:
  void OnForceQuit(const net::DisconnectRequest& record);
  void OnMatchLost();
  void ReportQuit() const;
  static void ReturnToLogin();

  const MatchState& m_State;
  bool m_IsLeaving = false;
};

}  // namespace battleground
