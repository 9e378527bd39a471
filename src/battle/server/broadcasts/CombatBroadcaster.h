#pragma once

#include "battle/server/players/PlayerChannel.h"

namespace battle::server {

// Sends what the rules of combat and the map's areas tell to the players who are to see it.
class CombatBroadcaster : public engine::Tracked {
 public:
  explicit CombatBroadcaster(const Roster& roster);

 private:
  PlayerChannel m_GamePlay;
  PlayerChannel m_AreaEffect;
};

}  // namespace battle::server
