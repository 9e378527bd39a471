#pragma once

#include "battle/server/players/PlayerChannel.h"

namespace net {
struct ExpressionRequest;
struct PingRequest;
}  // namespace net

namespace battle::server {

// Relays messages between team mates in a match: quick-chat expressions and pings on the map.
class VornChatMessageManager : public engine::Tracked {
 public:
  explicit VornChatMessageManager(const Roster& roster);

 private:
  void ExpressionRequest(const net::ExpressionRequest& request, const Player& sender);
  void OnPingRequest(const net::PingRequest& request, const Player& sender);

  PlayerChannel m_Chat;
  PlayerChannel m_Ping;
};

}  // namespace battle::server
