#pragma once

#include <cstdint>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"

namespace battleground {
class HudVisibility;
class MatchView;
struct MatchState;
}  // namespace battleground

namespace framework {
class ScreenSet;
}  // namespace framework

namespace net {
struct DropoutBroadcast;
struct DropoutInformBroadcast;
struct DropoutInformResponse;
struct DropoutResponse;
}  // namespace net

namespace ui {
class VornLayerDropout;
}  // namespace ui

namespace battleground {

// Takes the local or watched character from sparring into the match: the drop map, the warp and the
// landing. It follows the state of the match and not single messages, so it also works after a slow
// start or a lost connection.
class DropPhase : public engine::Tracked {
 public:
  engine::Event<int> OnPlayerCount;  // number of players who have landed

  DropPhase(const MatchState& state, MatchView& view, HudVisibility& visibility);

  void AddScreens(framework::ScreenSet& screens);
  // Call it whenever the server tells the state of the match and its time.
  void SetMatchTime(net::MatchTimeState state, float seconds);
  // For a user who enters a match that is already running.
  void Skip();
  // Ends a warp that is still running when the match is over.
  void Cancel();
  void Update();

 private:
  enum class Step { Sparring, Choosing, Warping, Landed };

  void EndSparring();
  void OpenMap();
  void OnDropoutInformResponse(const net::DropoutInformResponse& record);
  void OnDropoutInformBroadcast(const net::DropoutInformBroadcast& record);
  void OnDropoutBroadcast(const net::DropoutBroadcast& record);
  void OnDropoutResponse(const engine::Shared<net::DropoutResponse>& record);
  void OnDropoutResponseSpawnPlayerPosition(const net::DropoutResponse& record);
  void OnDropoutResponseEndCinematic(int32_t userId);
  void BeginPlay();

  const MatchState& m_State;
  MatchView& m_View;
  HudVisibility& m_Visibility;
  engine::Ref<ui::VornLayerDropout> m_LayerDropout;
  engine::Shared<net::DropoutResponse> m_Answer;
  Step m_Step = Step::Sparring;
  double m_DropsAt = 0;
  double m_LandsAt = 0;
};

}  // namespace battleground
