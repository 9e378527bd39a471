/*
 * Keeps the state of the match with its running time and shows both on the lobby status and the
 * zone warning bar. States from the server come in through SetTime, rounds of the zone through the
 * two events of the play zone, and both end in Enter, where the state changes. Update moves the
 * time on between messages. SetupZone restores a zone that is already under way by giving the play
 * zone broadcasts made from the reported state. The screens must exist before the first change of
 * state, because Enter uses them directly.
 */
#include "battleground/MatchClock.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "battle/actors/VornActorBase.h"
#include "battleground/MatchState.h"
#include "battleground/hud/HudVisibility.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/MapTables.h"
#include "engine/core/Time.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Shared.h"
#include "engine/text/Format.h"
#include "framework/layers/ScreenSet.h"
#include "framework/sound/AlertManager.h"
#include "framework/sound/VornSoundObject.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/map/PlayZoneRecords.h"
#include "presentation/map/VornPlayzoneSystemClient.h"
#include "ui/hud/notices/VornLayerBattleLobbyStatus.h"
#include "ui/hud/notices/VornLayerZoneWarning.h"

namespace battleground {

using data::LocalizeSystem;
using net::MatchTimeState;

namespace {

bool IsZoneRound(MatchTimeState state) {
  return state == MatchTimeState::CountdownNextCricle || state == MatchTimeState::Warning;
}

}  // namespace

MatchClock::MatchClock(HudVisibility& visibility, presentation::VornPlayzoneSystemClient& zone)
    : m_Visibility(visibility), m_PlayZone(zone) {
  zone.OnCountdown.Add(this, &MatchClock::OnCountdown);
  zone.OnShrinkDuration.Add(this, &MatchClock::OnShrinkDuration);
}

void MatchClock::AddScreens(framework::ScreenSet& screens) {
  screens.Add("BattleGround/VornLayerBattleLobbyStatus", framework::Hidden,
              m_LayerBattleLobbyStatus, [this](auto& status) {
                m_Visibility.ShowUnless(status, OutOfMatch | Practising | Playing | FullMapOpen);
              });
  screens.Add("BattleGround/VornLayerZoneWarning", framework::Hidden, m_LayerZoneWarning,
              [this](auto& bar) {
                bar.Init();
                m_Visibility.ShowUnless(bar,
                                        OutOfMatch | ZoneAtRest | Dead | FullMapOpen | HudHidden);
              });
}

void MatchClock::SetTime(MatchTimeState state, float time) {
  // This depends on the order of the values in MatchTimeState. States outside the range from
  // Waiting to Warning are ignored, and so is MatchEnd on the next line.
  if (state < MatchTimeState::Waiting || state > MatchTimeState::Warning) return;
  if (state == MatchTimeState::MatchEnd) return;
  // The server has only one state for all rounds of the zone.
  if (state == MatchTimeState::MatchStart && IsZoneRound(m_CurrentMatchTimeState)) return;
  Enter(state, time);
}

void MatchClock::Enter(MatchTimeState state, float seconds) {
  if (MatchState::IsOver()) return;
  data::UserCache()->TimeState = state;
  // A time that is not finite becomes 0 and the rest is clamped, so 90000 turns into 86400. This
  // keeps the later conversions to int in range.
  m_Time = std::isfinite(seconds) ? std::clamp(seconds, 0.0f, 86400.0f) : 0;
  // The clock never goes below 0, so -1 matches no second and the next Update that runs the clock
  // writes the text again.
  m_ShownSeconds = -1;
  // A repeated state has corrected the time by now and stops here, so the alarm and OnStateChanged
  // are not triggered twice.
  if (std::exchange(m_CurrentMatchTimeState, state) == state) return;

  SetSparring(MatchState::IsSparring(state));
  m_Visibility.Set(ZoneAtRest, !IsZoneRound(state));
  m_LayerZoneWarning->ActiveUI(IsZoneRound(state));
  m_LayerZoneWarning->SetWarning(state == MatchTimeState::Warning);
  if (state == MatchTimeState::Waiting)
    m_LayerBattleLobbyStatus->SetUpperText(LocalizeSystem::Get("WAITING_FOR_PLAYERS"));
  if (state == MatchTimeState::MatchCountdown) {
    m_LayerBattleLobbyStatus->SetUpperText(LocalizeSystem::Get("MATCH_BEGINS_IN"));
    framework::AlertManager::I().PlayAlertEffect(framework::UniversalSoundName::CountDownAlarm,
                                                 true);
  }
  OnStateChanged(state);
}

void MatchClock::SetSparring(bool isSparring) {
  data::VornUserCache& cache = *data::UserCache();
  cache.IsSparing = isSparring;
  // This reaches the characters that are already there. Those that load later take the flag from
  // cache.IsSparing.
  for (const auto& [userId, actor] : cache.ActorDict) {
    if (const auto character = actor.As<battle::VornActorBase>())
      character->ActorStatistics().IsSpar = isSparring;
  }
  // One of the two states is always set, so nothing that both hide appears in between.
  m_Visibility.Set(isSparring ? Sparring : Playing, true);
  m_Visibility.Set(isSparring ? Playing : Sparring, false);
}

void MatchClock::OnCountdown(float seconds) {
  // A round is counted when its countdown begins, and a repeated countdown only corrects the time.
  // From round 0, a countdown gives 1, the shrinking after it keeps 1, and the next countdown
  // gives 2.
  if (m_CurrentMatchTimeState != MatchTimeState::CountdownNextCricle) ++m_Round;
  Enter(MatchTimeState::CountdownNextCricle, seconds);
}

void MatchClock::OnShrinkDuration(float seconds) {
  // The zone of the tutorial shrinks without a countdown.
  if (m_CurrentMatchTimeState != MatchTimeState::CountdownNextCricle) ++m_Round;
  Enter(MatchTimeState::Warning, seconds);
  // Read back from m_Time, so the bar's maximum equals the clamped time and the fill starts at 0.
  m_ShrinkingCountDown = m_Time;
  m_LayerZoneWarning->SetMaxValue(m_ShrinkingCountDown);
}

void MatchClock::SetupZone(const net::UpdateGameStateResponse& state, const data::WorldMap& map) {
  if (!state.ZonePosition || !state.NextZonePosition) return;
  // A duration of 0 is accepted only while the zone shrinks, where PlaceZone takes it as a share
  // of 0 and does not divide by it.
  if (state.ZoneState != net::PlayZoneState::Shrinking && state.StateDuration == 0) return;
  PlaceZone(state);
  // Each earlier round has left the zone with the diameter of its row.
  m_Round = 1 + int(std::ranges::count_if(map.SafeZones, [&](const auto& row) {
              return row->Diameter >= state.ZoneScale;
            }));
}

void MatchClock::PlaceZone(const net::UpdateGameStateResponse& state) {
  const bool isShrinking = state.ZoneState == net::PlayZoneState::Shrinking;
  const float remaining = std::max(state.StateDuration - state.StateCurrentTime, 0.0f);

  const auto next = engine::New<net::SpawnNextCircleBroadcast>();
  next->NextCirclePosition = state.NextZonePosition;
  next->NextCircleScale = state.NextZoneScale;
  m_PlayZone.OnSpawnNextCircleBroadcast(next);
  if (!isShrinking) {
    m_PlayZone.SetCircle(state.ZoneScale, state.ZonePosition->X, state.ZonePosition->Z);
    if (state.IsShrinked) m_PlayZone.OnShrinkOvertime(*m_PlayZone.CurrentCircle);
    OnCountdown(remaining);
    return;
  }

  // After 45 of 60 seconds, 15 remain and the share left is 0.25. A zone that shrinks from 400 to
  // 200 is then set to 200 + 0.25 * 200 = 250.
  const float shareLeft = state.StateDuration > 0 ? remaining / state.StateDuration : 0;
  m_PlayZone.SetCircle(engine::Lerp(state.NextZoneScale, state.ZoneScale, shareLeft),
                       state.ZonePosition->X, state.ZonePosition->Z);
  const auto shrink = engine::New<net::ShrinkBroadcast>();
  shrink->ShrinkingDuration = remaining;
  shrink->NextCircleScale = state.NextZoneScale;
  shrink->IsDisappear = state.NextZoneScale == 0;
  shrink->NextCirclePosition = state.NextZonePosition;
  m_PlayZone.OnShrinkBroadcast(shrink);
  // The broadcast has reset these.
  m_PlayZone.MissedTime = state.StateCurrentTime;
  // The broadcast carried only the remaining time, but the bar covers the whole duration. With 15
  // of 60 seconds left, the fill goes on from 60 - 15 = 45 and not from 0.
  m_ShrinkingCountDown = state.StateDuration;
  m_LayerZoneWarning->SetMaxValue(m_ShrinkingCountDown);
}

void MatchClock::Update() {
  const MatchTimeState state = m_CurrentMatchTimeState;
  if (MatchState::IsOver() || !(MatchState::IsSparring(state) || IsZoneRound(state))) return;
  // Waiting counts up, as it has no known end. The other states count down and stop at 0.
  const float direction = state == MatchTimeState::Waiting ? 1 : -1;
  m_Time = std::max(m_Time + engine::Time::UnscaledDelta() * direction, 0.0f);
  if (state == MatchTimeState::Warning)
    m_LayerZoneWarning->SetFillAmount(m_ShrinkingCountDown - m_Time);
  // The text changes only with the whole second: going from 12.9 to 12.1 writes nothing, going on
  // to 11.9 does.
  if (std::exchange(m_ShownSeconds, int(m_Time)) != int(m_Time)) ShowTime();
}

void MatchClock::ShowTime() {
  // 125 seconds give 2 minutes and 5 seconds, shown as 02:05 in the lobby and as 2:05 on the zone
  // bar.
  const int minutes = m_ShownSeconds / 60;
  const int seconds = m_ShownSeconds % 60;
  if (!IsZoneRound(m_CurrentMatchTimeState)) {
    m_LayerBattleLobbyStatus->SetLowerText(engine::Format("{0:00}:{1:00}", minutes, seconds));
    return;
  }
  // A zone state that comes through SetTime does not raise m_Round, so the text shows at least
  // round 1.
  m_LayerZoneWarning->SetCountDownText(
      engine::Format(LocalizeSystem::Get("ZONE_WARNING_WARNING_BAR_ROUND"), std::max(m_Round, 1),
                     engine::Format("{0}:{1:00}", minutes, seconds)));
}

}  // namespace battleground
