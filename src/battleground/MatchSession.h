#pragma once

#include <optional>

#include "battle/client/RemoteCommands.h"
#include "battle/client/replay/SkillReplay.h"
#include "battleground/DropPhase.h"
#include "battleground/Interactions.h"
#include "battleground/MatchCharacters.h"
#include "battleground/MatchClock.h"
#include "battleground/MatchEntry.h"
#include "battleground/MatchExit.h"
#include "battleground/MatchState.h"
#include "battleground/Reconnection.h"
#include "battleground/ResultHandOff.h"
#include "battleground/hud/ControlsHud.h"
#include "battleground/hud/ExpressionsHud.h"
#include "battleground/hud/HudVisibility.h"
#include "battleground/hud/MapHud.h"
#include "battleground/hud/MenuHud.h"
#include "battleground/hud/NoticesHud.h"
#include "battleground/hud/PartyHud.h"
#include "economy/levels/LevelClient.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ScreenSet.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/map/PingRecords.h"
#include "ui/social/voice/VoiceControls.h"

namespace battle {
class VornActorCharacter;
}  // namespace battle

namespace battleground {
class LoadingProgress;
class MatchView;
}  // namespace battleground

namespace net {
struct MatchTimeBroadcast;
struct Position;
struct RegisterResponse;
struct SendPartyInfoBroadcast;
struct SendTotalPlayerBroadcast;
struct UpdateGameStateResponse;
}  // namespace net

namespace battleground {

// Everything that players and observers share during a match, and the connections between those
// parts. Handlers that it adds to longer-lived objects end together with it.
class MatchSession : public engine::Tracked {
 public:
  MatchView& View;
  LoadingProgress& Progress;
  MatchState State;
  framework::ScreenSet Screens;
  HudVisibility Visibility;
  battle::client::RemoteCommands Commands;

  ControlsHud Controls;
  MapHud Map;
  NoticesHud Notices;
  PartyHud Party;
  ExpressionsHud Expressions{Controls, Notices};
  MenuHud Menu{Visibility, Controls, Notices};
  ui::VoiceControls Voice;

  MatchEntry Entry;
  Reconnection Reconnect;
  MatchExit Exit;
  MatchClock Clock;
  DropPhase Drop;
  MatchCharacters Characters;
  Interactions Interact;
  ResultHandOff Result;
  economy::LevelClient Levels;  // team mates may return to the hall earlier, and reach a new level

  // Raised when the local or watched character first appears.
  engine::Event<battle::VornActorCharacter&> OnLoggedIn;
  engine::Event<> OnFrame;

  MatchSession(MatchView& view, LoadingProgress& progress);

  // The HUD may be incomplete until this is true.
  bool HasRegistered() const { return m_HasRegistered; }
  // Creates the common screens, from back to front.
  void LoadLayer();
  void Update();
  // Ends everything that is running, and deletes the screens.
  void Close();

 private:
  void BindVoiceButtons(ui::VornLayerVoiceChat& buttons);
  void ConnectEntry();
  void ConnectEndings();
  // Ends the match for a dead player who does not wait for the team.
  void AskForResult();
  void OnQuit();
  engine::Routine LeaveEndedMatch();
  void ListenToServer();
  void OnRegistered(const net::RegisterResponse& response);
  void SetTime(net::MatchTimeState state, float seconds);
  void OnUpdateGameStateResponse(const net::UpdateGameStateResponse& response);
  void OnStateChanged(net::MatchTimeState state);
  void LogIn(battle::VornActorCharacter& actor);
  void DisableGameSessionComponent();

  void OnMatchTimeBroadcast(const net::MatchTimeBroadcast& record);
  void OnSendPartyInfoBroadcast(const net::SendPartyInfoBroadcast& record);
  void OnUpdatePlayerCountBroadcast(const net::SendTotalPlayerBroadcast& record);
  void OnPingBroadcast(const net::PingBroadcast& record);
  void OnActionButtonPing(net::ZarnPingType type, engine::Shared<net::Position> position);

  bool m_HasRegistered = false;
  bool m_IsSetup = false;
  bool m_AsksForResult = false;
  std::optional<battle::client::SkillReplay>
      m_SkillReplay;  // exists from the login to the end of the match
};

}  // namespace battleground
