#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace battleground {
class HudVisibility;
}  // namespace battleground

namespace data {
struct WorldMap;
}  // namespace data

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

// Stores the state of the match in the user cache, and shows its time on the HUD: first the wait
// before the drop, then each round of the safe zone.
class MatchClock : public engine::Tracked {
 public:
  engine::Event<net::MatchTimeState> OnStateChanged;

  MatchClock(HudVisibility& visibility, presentation::VornPlayzoneSystemClient& zone);

  void AddScreens(framework::ScreenSet& screens);
  // The state and the time in seconds, as received from the server. Ignored once the match is over
  // on this client, which only a result or an exit changes.
  void SetTime(net::MatchTimeState state, float time);
  // Sets the safe zone, its round and its clock to the server's values after a reconnect.
  void SetupZone(const net::UpdateGameStateResponse& state, const data::WorldMap& map);
  void Update();

 private:
  void Enter(net::MatchTimeState state, float seconds);
  void SetSparring(bool isSparring);
  void OnCountdown(float seconds);
  void OnShrinkDuration(float seconds);
  void PlaceZone(const net::UpdateGameStateResponse& state);
  void ShowTime();

  HudVisibility& m_Visibility;
  presentation::VornPlayzoneSystemClient& m_PlayZone;
  engine::Ref<ui::VornLayerBattleLobbyStatus> m_LayerBattleLobbyStatus;
  engine::Ref<ui::VornLayerZoneWarning> m_LayerZoneWarning;
  // The state that the HUD shows. It starts with the last one, so that the first state received
  // counts as a change.
  net::MatchTimeState m_CurrentMatchTimeState = net::MatchTimeState::MatchEnd;
  float m_Time = 0;
  float m_ShrinkingCountDown = 0;  // full duration of the present shrinking
  int m_ShownSeconds = -1;
  int m_Round = 0;
};

}  // namespace battleground
