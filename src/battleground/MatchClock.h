#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace battleground {
class HudVisibility;
}  // namespace battleground

namespace framework {
class ScreenSet;
}  // namespace framework

namespace net {
struct UpdateGameStateResponse;
}  // namespace net

namespace presentation {
class VornPlayzoneSystemClient;
}  // namespace presentation

namespace ui {
class VornLayerBattleLobbyStatus;
class VornLayerZoneWarning;
}  // namespace ui

namespace battleground {

// Keeps the state of the match in the user cache, and counts its time on the HUD: the wait before
// the drop, and then each round of the safe zone.
class MatchClock : public engine::Tracked {
 public:
  engine::Event<net::MatchTimeState> OnStateChanged;

  MatchClock(HudVisibility& visibility, presentation::VornPlayzoneSystemClient& zone);

  void AddScreens(framework::ScreenSet& screens);
  // What the server says of the match; the time is seconds. Ignored once the match is over here,
  // for only the result or an exit ends it.
  void SetTime(net::MatchTimeState state, float time);
  // Puts the safe zone and its clock where they are on the server, after a reconnect.
  void SetupZone(const net::UpdateGameStateResponse& state);
  void Update();

 private:
  void Enter(net::MatchTimeState state, float seconds);
  void SetSparring(bool isSparring);
  void OnCountdown(float seconds);
  void OnShrinkDuration(float seconds);
  void ShowTime();

  HudVisibility& m_Visibility;
  presentation::VornPlayzoneSystemClient& m_PlayZone;
  engine::Ref<ui::VornLayerBattleLobbyStatus> m_LayerBattleLobbyStatus;
  engine::Ref<ui::VornLayerZoneWarning> m_LayerZoneWarning;
  // What the HUD shows. It starts at the end, so that the first state counts as a change.
  net::MatchTimeState m_CurrentMatchTimeState = net::MatchTimeState::MatchEnd;
  float m_Time = 0;
  float m_ShrinkingCountDown = 0;  // The whole length of the running shrink.
  int m_ShownSeconds = -1;
  int m_Round = 0;
};

}  // namespace battleground
