#pragma once

#include "battle/server/players/PlayerChannel.h"

namespace net {
struct DebugingToolRequest;
struct RescueRequest;
}  // namespace net
namespace battle::server {
class ServerMatch;
}

namespace debug {

// Carries out the commands of the testers' console on the battle server, and logs each one. Clients
// see the result through the normal messages of a match. Commands that would need a message of
// their own are not supported.
class CheatCommands : public engine::Tracked {
 public:
  explicit CheatCommands(battle::server::ServerMatch& match);

 private:
  using Player = battle::server::Player;

  // Tells the player's client that commands are accepted.
  void OfferConsole(const Player& player);
  void OnDebugingToolRequest(const net::DebugingToolRequest& request, const Player& sender);
  void OnInstantKnockdown(const net::RescueRequest& request, const Player& sender);

  battle::server::ServerMatch& m_Match;
  battle::server::PlayerChannel m_DebugingTool;
};

}  // namespace debug
