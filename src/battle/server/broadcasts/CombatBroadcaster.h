#pragma once

#include "battle/server/players/PlayerChannel.h"

namespace battle::server {

// Sends the events of the combat rules and of the map's areas to the players who should see them.
class CombatBroadcaster : public engine::Tracked {
 public:
  explicit CombatBroadcaster(const Roster& roster);

 private:
  PlayerChannel m_GamePlay;
  PlayerChannel m_AreaEffect;
};

}  // namespace battle::server
