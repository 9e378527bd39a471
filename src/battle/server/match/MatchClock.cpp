/*
 * Drives the match with one routine that sleeps a frame at a time and reads the shared TimeState,
 * which the message handlers change. While the match waits, confirmations, departures and the
 * supervisor's permission each may call StartMatch, which only moves the state; the routine
 * notices this on its next frame and goes on. SetState records a state, whereas Announce also sets
 * the match time and sends both to the clients. EndMatch starts a second routine that quits the
 * process.
 */
#include "battle/server/match/MatchClock.h"

#include "battle/server/match/ExitCode.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Component.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFramework.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/SupervisorRecords.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace battle::server {

using data::GameConfigModel;
using engine::Routine;
using engine::Time;
using net::MatchTimeState;
using Message = net::Gameplay::MessageId;

MatchClock::MatchClock(engine::Component& owner, MatchData& match, const Roster& roster)
    : m_Owner(owner),
      m_Match(match),
      m_Roster(roster),
      m_GamePlay(roster, net::VornUdpRakNetSystemId::GamePlaySystem),
      MatchCountdownTime(GameConfigModel::I().MatchCountdownTime) {
  m_GamePlay.Listen(Message::ConfirmReadyStateRequest, this, &MatchClock::OnConfirmReadyRequest);
}

void MatchClock::Start() {
  m_Owner.StartRoutine(CountMatchTime());
}

Routine MatchClock::CountMatchTime() {
  m_Roster.Cache().IsSparing = true;
  SetState(MatchTimeState::Waiting);
  while (m_Match.TimeState == MatchTimeState::Waiting) {
    // The limit is an absolute time, so any positive value means that it is armed. While it is
    // armed, LongestWait does not apply.
    const bool hasLimit = m_LimitConfirmReadyStateTime > 0;
    if (hasLimit && Time::Now() > m_LimitConfirmReadyStateTime) break;
    // MatchTime measures the whole wait and is not reset when the ready users leave. If the last
    // of them leaves after 950 s, the limit becomes -1 and the next pass gives up at once, as 950
    // > 900.
    if (!hasLimit && m_Match.MatchTime > LongestWait) co_return GiveUpWaiting();
    m_Match.MatchTime += Time::UnscaledDelta();
    co_await engine::NextFrame();
  }
  // Needed when the ready limit ended the loop; if a handler has already started the match, this
  // does nothing.
  StartMatch();

  const GameConfigModel& config = GameConfigModel::I();
  // The duration is read only now, so a value that the supervisor sent during the wait is used.
  co_await CountDown(MatchTimeState::MatchCountdown, MatchCountdownTime);
  co_await AfterCountdown();
  if (HaveAllLeft()) co_return CallOff();
  co_await CountDown(MatchTimeState::Parachute, float(config.ParachuteDelayTime));

  engine::Guard(OnDrop);
  m_Roster.Cache().IsSparing = false;
  m_Match.m_RemainingPlayer = m_Match.m_TotalRegister;
  Announce(MatchTimeState::MatchStart, 0);
  engine::Guard(OnMatchStart);

  const float landingTime = LandingTime();
  float toldAt = 0;
  // Runs until the match has both landed and ended, so that OnLanded is called even if the match
  // ends during the fall.
  for (bool hasLanded = false; !hasLanded || m_Match.TimeState != MatchTimeState::MatchEnd;) {
    if (!hasLanded && m_Match.MatchTime >= landingTime) {
      hasLanded = true;
      engine::Guard(OnLanded);
    }
    m_Match.MatchTime += Time::UnscaledDelta();
    // Announce sets the state that it is given, so without the check of the state a pulse would
    // turn an ended match back into a running one.
    if (m_Match.TimeState == MatchTimeState::MatchStart && m_Match.MatchTime >= toldAt + Pulse) {
      toldAt = m_Match.MatchTime;
      Announce(MatchTimeState::MatchStart, m_Match.MatchTime);
    }
    co_await engine::NextFrame();
  }
}

float MatchClock::LandingTime() {
  const GameConfigModel& config = GameConfigModel::I();
  return float(config.ParachuteSlowDropTime + config.ParachuteDropTime);
}

Routine MatchClock::CountDown(MatchTimeState state, float seconds) {
  Announce(state, seconds);
  // A duration of 0 or less is announced but takes no frame. The last step may leave MatchTime
  // slightly below 0.
  while (m_Match.MatchTime > 0) {
    m_Match.MatchTime -= Time::UnscaledDelta();
    co_await engine::NextFrame();
  }
}

void MatchClock::OnConfirmReadyRequest(const net::EmptyRequest&, const Player& sender) {
  // Tested before the insertion, so that only the first confirmation arms the limit and later or
  // repeated ones do not postpone it. Without permission to start, OnMatchStartBroadcast arms it
  // later.
  if (m_ConfirmedReadyUserIdHashSet.empty() && m_AllowedToStart) ArmReadyLimit();
  m_ConfirmedReadyUserIdHashSet.insert(sender.UserId);
  if (CanMatchStart()) StartMatch();
}

void MatchClock::OnMatchStartBroadcast(const net::MatchStartBroadcast& start) {
  m_AllowedToStart = true;
  m_TotalExpectedPlayer = start.ExpectedPlayer;
  m_Match.m_MatchId = start.MatchId;
  engine::LogMessage(engine::Format("This is match {0}", start.MatchId));
  MatchCountdownTime = start.CountdownTime;
  if (CanMatchStart()) {
    // A negative limit is not armed yet; a repeated broadcast must not extend one that is running.
    StartMatch();
  } else if (!m_ConfirmedReadyUserIdHashSet.empty() && m_LimitConfirmReadyStateTime < 0) {
    ArmReadyLimit();
  }
}

void MatchClock::OnUserRemoved(int32_t userId) {
  // If the user was not ready, the others may now be enough: with 2 ready of 3 registered, the
  // departure of the third makes it 2 of 2. If the user was ready, both numbers fall by one and a
  // comparison that failed before still fails.
  if (m_ConfirmedReadyUserIdHashSet.erase(userId) == 0) {
    if (CanMatchStart()) StartMatch();
  } else if (m_ConfirmedReadyUserIdHashSet.empty()) {
    m_LimitConfirmReadyStateTime = -1;
  }
}

bool MatchClock::CanMatchStart() const {
  const auto ready = int32_t(m_ConfirmedReadyUserIdHashSet.size());
  // Without the demand for one ready user, an empty server would start, because 0 >= 0.
  return m_AllowedToStart && ready >= 1 && ready >= m_Match.m_TotalRegister &&
         ready >= m_TotalExpectedPlayer;
}

void MatchClock::StartMatch() {
  if (m_Match.TimeState == MatchTimeState::Waiting) SetState(MatchTimeState::MatchCountdown);
}

void MatchClock::GiveUpWaiting() const {
  if (m_AllowedToStart) {
    GiveUp(ExitCode::NoPlayers, engine::Format("no player is ready after {0} s", LongestWait));
  } else {
    GiveUp(ExitCode::NoSupervisor,
           engine::Format("the supervisor has not started the match in {0} s", LongestWait));
  }
}

void MatchClock::CallOff() const {
  engine::LogMessage("All players have left before the match began");
  net::DisconnectRequest notice;  // to the observers
  notice.DisconnectMessage = "NOBODY_PLAYS";
  m_GamePlay.SendToAll(Message::ForceQuitBroadcast, notice);
  framework::ZarnFramework::I().ApplicationQuit();
}

void MatchClock::ArmReadyLimit() {
  m_LimitConfirmReadyStateTime = Time::Now() + GameConfigModel::I().LimitConfirmReadyStateDuration;
}

void MatchClock::EndMatch(engine::RoutineHandle results) {
  SetState(MatchTimeState::MatchEnd);
  m_Owner.StartRoutine(WaitAndQuit(std::move(results)));
}

Routine MatchClock::WaitAndQuit(engine::RoutineHandle results) {
  // The results are awaited after the delay, so the later of the two decides: results that take 4
  // s let the process end after 10 s.
  co_await engine::Seconds(m_QuitDelayTime);
  co_await results;
  framework::ZarnFramework::I().ApplicationQuit();
}

void MatchClock::SetState(MatchTimeState state) {
  m_Match.TimeState = m_Roster.Cache().TimeState = state;
  engine::LogMessage("The match is in the state " + engine::EnumText(state));
}

void MatchClock::Announce(MatchTimeState state, float matchTime) {
  // Pulses repeat the current state, and this test keeps them out of the log.
  if (state != m_Match.TimeState) SetState(state);
  m_Match.MatchTime = matchTime;
  net::MatchTimeBroadcast broadcast;
  broadcast.CurrentTime = matchTime;
  broadcast.TimeState = state;
  m_GamePlay.SendToAll(Message::MatchTimeBroadcast, broadcast);
}

}  // namespace battle::server
