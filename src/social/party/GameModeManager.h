#pragma once

#include "engine/core/Event.h"
#include "net/protocol/lobby/GameMode.h"

namespace social {

// The kind of match that the player has chosen. It is stored on the device.
class GameModeManager {
 public:
  using GameMode = engine::Shared<net::GameMode>;

  // Loads the stored choice. A mode that is closed by now is replaced by an open one, and a map
  // that no longer exists by the random one.
  GameModeManager();

  // With the flag, the operation is also called at once.
  template <class Owner>
  void SetOnGameModeChanged(Owner* owner, void (Owner::*operation)(const GameMode&),
                            bool initialValue) {
    m_OnGameModeChanged.Add(owner, operation);
    if (initialValue) (owner->*operation)(m_GameMode);
  }
  void SetGameMode(const net::GameMode& gameMode);
  // Always returns the same record.
  const GameMode& GetGameMode() const { return m_GameMode; }

 private:
  GameMode m_GameMode;
  engine::Event<const GameMode&> m_OnGameModeChanged;
};

}  // namespace social
