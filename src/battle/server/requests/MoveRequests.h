#pragma once

#include "battle/server/players/PlayerChannel.h"

namespace net {
struct MoveCommandRequest;
}

namespace battle::server {

// Moves the players' characters as requested, but no faster than they can walk.
class MoveRequests : public engine::Tracked {
 public:
  explicit MoveRequests(const Roster& roster);

 private:
  void OnMoveCommandRequest(const net::MoveCommandRequest& request, const Player& sender);

  PlayerChannel m_Navigation;
};

}  // namespace battle::server
