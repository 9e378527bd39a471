#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"

namespace battleground {
class MatchEntry;
}  // namespace battleground

namespace framework {
class ScreenSet;
}  // namespace framework

namespace ui {
class VornLayerReconnect;
}  // namespace ui

namespace battleground {

// Covers the screen while the watchdog restores the lost connection to the battle server, and then
// registers again. The match goes on without the lobby, which is needed only after the result. This
// class also registers again after a silence that was too short for a lost connection: what arrives
// late then does not tell how old it is, and its durations would end too late.
class Reconnection : public engine::Tracked {
 public:
  // The player cannot act between these two events.
  engine::Event<> OnLost;
  engine::Event<> OnRestored;

  explicit Reconnection(MatchEntry& entry);

  void AddScreens(framework::ScreenSet& screens);
  bool IsWaiting() const { return m_IsWaiting; }  // for the lost connection
  void CloseReconnectScreen();
  // Lets the player wait if the server that is needed now is not connected.
  void Check();
  // Call it for a message that the server sends every second.
  void OnPulse();

 private:
  void OnReconnectSuccess(int channel);
  void OnReconnectFailed(int channel);

  MatchEntry& m_Entry;
  engine::Ref<ui::VornLayerReconnect> m_LayerReconnect;
  bool m_IsWaiting = false;
  double m_HeardAt = 0;  // 0 before the first pulse of a connection
};

}  // namespace battleground
