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

// The ways out of a match: to the hall by the player's wish or the server's order, and back to the
// start when the session is lost. Each changes the layer, whose shut-down clears up.
class MatchExit : public engine::Tracked {
 public:
  // The match has ended for this client without a result.
  engine::Event<> OnAborted;

  explicit MatchExit(const MatchState& state);

  // Marks the match as over and closes the battle channel.
  static void EndMatch();
  // The way back into the match, should the program end.
  static void RememberSession();
  static void ForgetSession();

  // Tells the battle server too, unless the match is over.
  void ReturnToCommunityHall();
  // The battle server has dropped the own user.
  void OnClientDisconnect();
  // Tells the player why the match cannot go on, and then leads to the hall.
  void Abort(const std::string& reason);

 private:
  void OnForceQuit(const net::DisconnectRequest& record);
  void OnServerDisconnect(int channel);
  void ReportQuit() const;
  static void ReturnToLogin();

  const MatchState& m_State;
  bool m_IsLeaving = false;
};

}  // namespace battleground
