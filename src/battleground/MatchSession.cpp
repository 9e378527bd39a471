/*
 * Owns the parts of one match and connects them, so that they need not know each other. The
 * constructor links their events and the server's messages, LoadLayer adds the screens, and Update
 * drives clock and drop and logs the player in when the local character appears. Time reaches
 * SetTime from registrations and broadcasts, goes on to Clock and Drop, and comes back through
 * OnStateChanged for the HUD. A result or an abort leads to DisableGameSessionComponent, which
 * stops the play but leaves the screens, and Close removes those as well.
 */
#include "battleground/MatchSession.h"

#include <string>
#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/PlayerCommands.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/BattleLink.h"
#include "battle/client/spawns/VornSpawnManager.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"
#include "battleground/LoadingProgress.h"
#include "battleground/MatchView.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Time.h"
#include "framework/sound/VornSoundObject.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/position/Position.h"
#include "net/transport/Channels.h"
#include "net/transport/ZarnUdpRakNetConstant.h"
#include "social/party/PartySetupManager.h"
#include "ui/common/guides/VornScreenGuideManager.h"
#include "ui/hud/map/VornLayerMinimap.h"
#include "ui/hud/notices/VoiceAnnouncementManager.h"
#include "ui/hud/notices/VornLayerKillAnnouncement.h"
#include "ui/hud/notices/VornLayerMatchInformation.h"
#include "ui/hud/party/VornLayerPartyInfo.h"
#include "ui/social/voice/VornLayerVoiceChat.h"

namespace battleground {

using battle::client::Listen;
using data::LocalizeSystem;
using net::MatchTimeState;
using ui::VoiceAnnouncementManager;

namespace {

constexpr double SecondsToNotice = 15;  // until a connection to a dead server counts as lost
// Longest gap without a connection that LeaveEndedMatch accepts.
constexpr double SecondsToAnswer = 5;

}  // namespace

// Many parts keep references to others, such as Visibility, State or Controls. C++ constructs
// members in the order of their declaration in the class, not of this list, so a part must be
// declared after those that its constructor uses.
MatchSession::MatchSession(MatchView& view, LoadingProgress& progress)
    : View(view),
      Progress(progress),
      Controls(Visibility, view.CameraFollower()),
      Map(Visibility, view),
      Notices(Visibility, view),
      Party(Visibility),
      Entry(State, view, progress),
      Reconnect(Entry),
      Exit(State),
      Clock(Visibility, view.PlayZone()),
      Drop(State, view, Visibility),
      Characters(view, Controls, Map, Notices, Party),
      Interact(Controls),
      Result(State, view, Party, Screens) {
  // Makes this session's commands the current ones, in place of those of an earlier match.
  battle::PlayerCommands::Current() = &Commands;
  Screens.OnProgress.Add(this,
                         [this] { Progress.Set(LoadingProgress::Screens, Screens.Progress()); });
  Controls.OnPing.Add(this, &MatchSession::OnActionButtonPing);
  Controls.OnToast.Add(&Notices, &NoticesHud::Toast);
  Map.OnPing.Add(this, &MatchSession::OnActionButtonPing);
  Clock.OnStateChanged.Add(this, &MatchSession::OnStateChanged);
  Drop.OnPlayerCount.Add(&Notices, &NoticesHud::UpdatePlayerCount);
  Characters.OnFollowed.Add(&Menu, &MenuHud::Follow);
  ui::VornScreenGuideManager::I().OnBusy.Add(&Notices, &NoticesHud::SetBusy);
  ConnectEntry();
  ConnectEndings();
  ListenToServer();
}

void MatchSession::ConnectEntry() {
  Entry.OnRegistered.Add(this, &MatchSession::OnRegistered);
  // Update waits for this before it looks for the local character.
  Entry.OnSetUp.Add(this, [this](const auto&) { m_IsSetup = true; });
  Entry.OnLoadingScreenHidden.Add(
      this, [] { VoiceAnnouncementManager::I().Play(framework::UniversalSoundName::WelcomeKelu); });
  // Runs after MatchEntry has made the spawn manager forget the surroundings, so Interact has to
  // drop what it knew of them too.
  Entry.OnRejoined.Add(this, [this](const auto&) {
    Map.UpdateRelicIndicator();
    Interact.Forget();
    if (m_AsksForResult) AskForResult();  // the request may be lost
  });
  Entry.OnGameState.Add(this, &MatchSession::OnUpdateGameStateResponse);
  // The controls stay off until OnRestored. Both handlers belong together: without the second, the
  // player could not act after a reconnect.
  Reconnect.OnLost.Add(this, [this] {
    Controls.SetEnabled(false);
    Notices.SetBusy(false);
  });
  Reconnect.OnRestored.Add(this, [this] { Controls.SetEnabled(true); });
}

// Brings the endings together: failed entries go to Exit.Abort, while aborts and results both lead
// to DisableGameSessionComponent.
void MatchSession::ConnectEndings() {
  Entry.OnTooLate.Add(this, [this] { Exit.Abort(LocalizeSystem::Get("MATCH_OVER_MEANWHILE")); });
  Entry.OnStuck.Add(this, [this] { Exit.Abort(LocalizeSystem::Get("REGISTRATION_FAILED")); });
  Exit.OnAborted.Add(this, &MatchSession::DisableGameSessionComponent);
  // The routine runs on the view, so DisableGameSessionComponent stops it if a result arrives
  // during the wait.
  social::PartySetupManager::I().OnFindMatchCanceled.Add(
      this, [this] { View.StartRoutine(LeaveEndedMatch()); });
  Result.OnResult.Add(this, [this](const auto&) {
    DisableGameSessionComponent();
    Notices.KillAnnouncement().ShowLast();
  });
  Result.OnResultShown.Add(this, [this](const auto&...) { Reconnect.Check(); });
  Result.OnToast.Add(&Notices, &NoticesHud::Toast);
  Result.OnExit.Add(&Exit, &MatchExit::ReturnToCommunityHall);
  Notices.OnQuit.Add(this, &MatchSession::OnQuit);
  Party.OnTriggerBackWhenDead.Add(this, &MatchSession::AskForResult);
}

// The flag is set so that every rejoin repeats the request, in case the first one went down with
// the connection.
void MatchSession::AskForResult() {
  m_AsksForResult = true;
  battle::client::Send<net::Result::Manager>(net::Result::MessageId::ResultLeaveRequest,
                                             net::EmptyRequest());
}

// Leaves at once where nothing is at stake: for an observer, or while the state still counts as
// sparring. Otherwise a dead player is asked about the result and a living one whether to leave.
void MatchSession::OnQuit() {
  const bool isFinal =
      !battle::IsObserving() && !MatchState::IsSparring(data::UserCache()->TimeState);
  // The reconnect screen would cover the question.
  if (!isFinal || Reconnect.IsWaiting()) return Exit.ReturnToCommunityHall();
  // Comes before the question about leaving, since a dead player may want to wait for the result.
  if (Visibility.IsAny(Dead)) return Party.AskToSeeResult();
  const bool isCustom = State.m_MatchType == net::ZarnMatchType::Custom;
  Party.AskToLeave(isCustom ? "HUD_LEAVE_CUSTOM" : "HUD_LEAVE_QUESTION", "HUD_LEAVE", "HUD_RESUME",
                   {&Exit, &MatchExit::ReturnToCommunityHall});
}

// The lobby says that the player has no match any more. The battle server may still have a result
// for one who was away. If it does not answer, there is nothing left to wait for.
engine::Routine MatchSession::LeaveEndedMatch() {
  // heardAt is the last moment with a connection. If there never is one, the match is aborted
  // after 5 s; if it breaks 3 s after the start, after about 8 s. If it still stands after 15 s,
  // the loop ends without an abort and the player waits for the result.
  const double start = engine::Time::UnscaledNow();
  double heardAt = start;
  while (heardAt - start < SecondsToNotice) {
    const double now = engine::Time::UnscaledNow();
    if (battle::client::ClientModule()->IsConnected(net::BattleChannel)) heardAt = now;
    if (now - heardAt > SecondsToAnswer) {
      co_return Exit.Abort(LocalizeSystem::Get("MATCH_OVER_MEANWHILE"));
    }
    co_await engine::NextFrame();
  }
}

// Messages can arrive before the registration is accepted or the character exists, so several
// handlers test m_HasRegistered or m_IsLoggedIn first.
void MatchSession::ListenToServer() {
  using net::Gameplay::Manager;
  using Id = net::Gameplay::MessageId;
  Listen<Manager>(Id::MatchTimeBroadcast, this, &MatchSession::OnMatchTimeBroadcast);
  Listen<Manager>(Id::SendPartyInfoBroadcast, this, &MatchSession::OnSendPartyInfoBroadcast);
  Listen<Manager>(Id::SendTotalPlayerBroadcast, this, &MatchSession::OnUpdatePlayerCountBroadcast);
  Listen<net::Ping::Manager>(net::Ping::MessageId::PingBroadcast, this,
                             &MatchSession::OnPingBroadcast);

  using battle::VornAreaEffectSystem;
  using Area = net::AreaEffect::MessageId;
  // Area messages go straight to the area system. The session only registers the handlers.
  VornAreaEffectSystem* areas = &VornAreaEffectSystem::I();
  Listen<net::AreaEffect::Manager>(Area::EnterAreaResponse, areas,
                                   &VornAreaEffectSystem::OnEnterAreaResponse);
  Listen<net::AreaEffect::Manager>(Area::ExitAreResponse, areas,
                                   &VornAreaEffectSystem::OnExitAreaResponse);
}

// Screens added later lie in front of earlier ones, so the order of the calls matters.
void MatchSession::LoadLayer() {
  // Added first, so that the tints lie behind everything else.
  Notices.AddTints(Screens);
  Map.AddScreens(Screens);  // behind the controls, which work while it is open
  Controls.AddScreens(Screens);
  Party.AddScreens(Screens);
  Clock.AddScreens(Screens);
  Notices.AddScreens(Screens);
  Expressions.AddScreens(Screens);
  Menu.AddScreens(Screens);
  Screens.Add("Common/VornLayerVoiceChatBattleLobby", framework::Hidden, *this,
              &MatchSession::BindVoiceButtons);
  Voice.AddScreens(Screens);
  // With Dead set, the buttons aside are shown; with Dead and Loading set, they are not.
  Voice.AddButtonsAside(Screens, [this] {
    return Visibility.IsAny(Dropping | Dead | Ended) && !Visibility.IsAny(Loading);
  });
  // The condition above is only evaluated on request, so each change of visibility has to ask for
  // it.
  Visibility.OnChanged.Add(&Voice, &ui::VoiceControls::UpdateButtonsAside);
  Drop.AddScreens(Screens);
  // Added last, so that it covers the other screens while the connection is lost.
  Reconnect.AddScreens(Screens);
  // The port serves as the game id. The cast keeps it between 0 and 65535: 50000 held as the
  // signed 16-bit value -15536 would still be shown as 50000.
  const auto& server = net::ZarnUdpRakNetConstant::NetworkAddress()[net::BattleChannel];
  NoticesHud::ShowGameId(std::to_string(uint16_t(server.Port)));
}

void MatchSession::BindVoiceButtons(ui::VornLayerVoiceChat& buttons) {
  Voice.OnMessage = {&Notices, &NoticesHud::Toast};
  Voice.Bind(buttons);
  // Dead hides these buttons and shows those aside, so a dead player still has voice controls.
  Visibility.ShowUnless(buttons, OutOfMatch | Dead | WindowOpen | HudHidden);
}

// The time is taken over from each accepted registration, the rest only from the first, as
// rejoining must not set up the bar or skip the drop again.
void MatchSession::OnRegistered(const net::RegisterResponse& response) {
  SetTime(response.TimeState, response.CurrentTime);
  if (std::exchange(m_HasRegistered, true)) return;
  Notices.UpdatePlayerCount(response.TotalPlayer);
  Notices.MatchBar().SetLatencyFunction(
      [] { return float(battle::client::ClientModule()->GetPing(net::BattleChannel)); });
  // Relies on the order of the enum: a state after Parachute means that the drop was missed.
  if (response.TimeState > MatchTimeState::Parachute) Drop.Skip();
}

// The clock comes first because it stores the state in the user cache and raises OnStateChanged,
// so the HUD has switched before the drop and the bar get their time.
void MatchSession::SetTime(MatchTimeState state, float seconds) {
  Clock.SetTime(state, seconds);
  Drop.SetMatchTime(state, seconds);
  // Only in this state are the seconds taken as the match time.
  if (state == MatchTimeState::MatchStart) Notices.MatchBar().SetMatchTime(seconds);
}

// MatchEntry forwards this response only after its setup, which stops if the map cannot be loaded.
// That is why WorldMap() can be dereferenced here.
void MatchSession::OnUpdateGameStateResponse(const net::UpdateGameStateResponse& response) {
  if (data::UserCache()->TimeState > MatchTimeState::Parachute)
    Clock.SetupZone(response, *View.WorldMap());
  Notices.UpdatePlayerCount(response.CurrentPlayer);
  Notices.MatchBar().SetKillCount(response.KillAmount);
  // The character may not exist yet, and then only the bar gets the number.
  if (const battle::CharacterRef self = battle::LocalCharacter())
    self->Dynamic().Kill = response.KillAmount;
}

// Called by the clock on a change, and also for the first state received, so a player who joins
// late gets the right HUD as well.
void MatchSession::OnStateChanged(MatchTimeState state) {
  Party.PartyInfo().SetTimeState(state);
  Notices.MatchBar().SetActiveMatchTimeUI(!MatchState::IsSparring(state));
  if (state > MatchTimeState::Parachute) Notices.MatchBar().SetMatchTimeStart(true);
}

void MatchSession::Update() {
  // Looks for the local character every frame until it appears. The test for the end keeps an
  // aborted match from being logged in afterwards.
  if (m_IsSetup && !State.m_IsLoggedIn && !MatchState::IsOver()) {
    if (const battle::CharacterRef actor = battle::LocalCharacter()) LogIn(*actor);
  }
  Clock.Update();
  Drop.Update();
  // Raised last, so that handlers see the clock and the drop of this frame.
  OnFrame();
}

// Runs once, because Update tests the flag that is set here first. The flag also satisfies
// MatchEntry, which would otherwise report the user as stuck.
void MatchSession::LogIn(battle::VornActorCharacter& actor) {
  State.m_IsLoggedIn = true;
  m_SkillReplay.emplace();
  Visibility.Set(Loading, false);
  OnLoggedIn(actor);
}

// Can run twice in one match, first on a result or an abort and then from Close, so every step
// here must tolerate being repeated.
void MatchSession::DisableGameSessionComponent() {
  // Ends the loading and waiting of MatchEntry along with LeaveEndedMatch. The call may come from
  // inside one of these routines, when it has just aborted the match.
  View.StopAllRoutines();
  m_SkillReplay.reset();
  Drop.Cancel();
  Expressions.Stop();
  Reconnect.CloseReconnectScreen();
  Visibility.Set(Ended, true);
  Map.ReturnRelicIndicator();
  battle::CombatSystem::I().IsOnBattle = false;
  battle::client::VornSpawnManager::I().StopWork(true);
}

// Stops the play before the screens are deleted, so that no routine works on a deleted screen.
void MatchSession::Close() {
  DisableGameSessionComponent();
  Result.UnloadPodium();
  Screens.DeleteAll();
  NoticesHud::ShowGameId("");
}

// Broadcasts before the first accepted registration are ignored, as that answer brings the state
// and time to start from.
void MatchSession::OnMatchTimeBroadcast(const net::MatchTimeBroadcast& record) {
  if (!m_HasRegistered) return;
  SetTime(record.TimeState, record.CurrentTime);
  // Only broadcasts of the running match count as a pulse for Reconnect.
  if (record.TimeState == MatchTimeState::MatchStart) Reconnect.OnPulse();
}

void MatchSession::OnSendPartyInfoBroadcast(const net::SendPartyInfoBroadcast& record) {
  VoiceAnnouncementManager::I().InitTeam(record.PartyList);
}

void MatchSession::OnUpdatePlayerCountBroadcast(const net::SendTotalPlayerBroadcast& record) {
  if (m_HasRegistered) Notices.UpdatePlayerCount(record.RemainingPlayer);
}

void MatchSession::OnPingBroadcast(const net::PingBroadcast& record) {
  if (State.m_IsLoggedIn) Map.Minimap().SpawnPingNotification(record);
}

// Serves the pings from the controls and from the map. Without a position, the ping marks the
// place of the player's own character, which is why one must exist. While the state counts as
// sparring, the player gets a notice instead.
void MatchSession::OnActionButtonPing(net::ZarnPingType type,
                                      engine::Shared<net::Position> position) {
  const battle::CharacterRef self = battle::LocalCharacter();
  if (type == net::ZarnPingType::None || !self) return;
  if (MatchState::IsSparring(data::UserCache()->TimeState)) {
    Notices.Toast(LocalizeSystem::Get("GAME_NOT_START"));
    return;
  }
  Commands.Ping(type, position ? position->ToVector3() : self->Position());
}

}  // namespace battleground
