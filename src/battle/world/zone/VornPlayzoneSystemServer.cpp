/*
 * Runs the safe zone as a chain of routines. StartCountDown turns the map's rows into steps and
 * creates the circle object, then RunPhases alternates countdowns and shrinkings while
 * ZoneDamageUpdate runs beside it. The PlayzoneArea on the circle object compares the characters
 * with that object, and its events keep the list of those outside, which the damage loop reads.
 * The phases must run one after another, because they share m_CurrentTime and m_Current.
 */
#include "battle/world/zone/VornPlayzoneSystemServer.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/zone/PlayzoneArea.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/MapTables.h"
#include "engine/core/Time.h"
#include "engine/math/Random.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/Managers.h"
#include "net/protocol/map/PlayZoneRecords.h"

namespace battle {

using engine::Routine;
using engine::Time;
using framework::ZarnFramework;
using MessageId = net::Playzone::MessageId;

REGISTER_CLASS(VornPlayzoneSystemServer, "Zarn.Vorn.Playzone.VornPlayzoneSystemServer");

namespace {

constexpr float MostCenterShift = 0.1F;  // share of the decrease in diameter, along each axis

}  // namespace

void VornPlayzoneSystemServer::StartCountDown(const data::WorldMap& worldMap) {
  SetSystem(worldMap);
  if (!m_Steps.empty()) StartRoutine(RunPhases());
}

float VornPlayzoneSystemServer::GetStateDuration() const {
  if (m_Steps.empty()) return 0;
  // The index stays on the last step while the zone closes, and the closing uses that step's
  // durations again, so the answer is right there too.
  const Step& step = m_Steps[m_CurrentShrinkCount];
  return m_PlayzoneStateTime == net::PlayZoneState::Shrinking ? step.ShrinkDuration
                                                              : step.CountdownDuration;
}

void VornPlayzoneSystemServer::SetSystem(const data::WorldMap& worldMap) {
  auto rows = worldMap.SafeZones.Items();
  // The sort is stable, so rows with the same ZoneSequence keep their order in the table.
  std::stable_sort(rows.begin(), rows.end(),
                   [](const auto& a, const auto& b) { return a->ZoneSequence < b->ZoneSequence; });
  for (const auto& row : rows) {
    // Damage is meant per second. An interval above 0 and up to 1 splits it into ticks, and any
    // other interval becomes one full tick a second. With a Damage of 10 and an interval of 0.5
    // there are 2 ticks a second of 5 each.
    const bool isSplit = row->DamageInterval > 0 && row->DamageInterval <= 1;
    const float interval = isSplit ? row->DamageInterval : 1;
    // The limit keeps the cast to int32_t in range for tiny intervals. Because the interval is at
    // most 1, there is at least one tick, so the division below never divides by 0.
    const float ticksASecond = std::min(1 / interval, 1e6F);
    m_Steps.push_back({row->Diameter, row->CountdownDuration, row->ShrinkingDuration, interval,
                       row->Damage / int32_t(ticksASecond)});
  }

  // RepeatWhetherOutside takes an empty manager as the sign that the zone has not been set up, so
  // this is also set for a map without steps.
  m_PlayzoneManager = net::ManagerOf<net::Playzone::ServerManager>();
  m_CurrentCircle = engine::Object::Create("CurrentCircle", &GetObject());
  SetCircle({{float(worldMap.SizeX) * 0.5F, 0, float(worldMap.SizeZ) * 0.5F},
             FirstCircleDiameter(float(worldMap.SizeX), float(worldMap.SizeZ))});
  m_SettledDiameter = m_Current.Diameter;
  // Without steps the circle still exists, so the getters describe the whole map, but with no area
  // to check the characters nobody ever counts as outside.
  if (m_Steps.empty()) return;
  const auto area = m_CurrentCircle->AddComponent<PlayzoneArea>();
  area->OnPlayerEnterPlayzone.Add(this, &VornPlayzoneSystemServer::OnPlayerEnterPlayzone);
  area->OnPlayerExitPlayzone.Add(this, &VornPlayzoneSystemServer::OnPlayerExitPlayzone);
}

Routine VornPlayzoneSystemServer::RunPhases() {
  co_await Wait(data::GameConfigModel::I().SafeZoneStartCountdown);
  StartRoutine(ZoneDamageUpdate());

  for (std::size_t index = 0; index < m_Steps.size(); ++index) {
    m_CurrentShrinkCount = index;
    const Step step = m_Steps[index];
    SetNextCircle(step.Diameter);
    co_await ServerCountdown(step.CountdownDuration);
    // Set only after the countdown, so the damage of the step before continues until this
    // shrinking starts. During the first countdown it is still 0.
    m_ZoneDamage = step.Damage;
    m_ZoneInterval = step.DamageInterval;
    co_await ShrinkOvertime(m_NextCircle, step.ShrinkDuration, false);
  }

  co_await ServerCountdown(m_Steps.back().CountdownDuration);
  // For players who reconnect from now on: the zone is closing.
  data::UserCache()->NextCircleScale = 0;
  // With a diameter of 0, IsInCircle is false for everybody, so in the end all characters are
  // outside.
  co_await ShrinkOvertime({m_Current.Center, 0}, m_Steps.back().ShrinkDuration, true);
}

Routine VornPlayzoneSystemServer::Wait(float seconds) {
  // The counter is a member because the getters and the messages to players report it. A duration
  // of 0 or less ends the wait without giving up a frame.
  for (m_CurrentTime = 0; m_CurrentTime < seconds; m_CurrentTime += Time::UnscaledDelta()) {
    co_await engine::NextFrame();
  }
}

Routine VornPlayzoneSystemServer::ServerCountdown(float countdownTime) {
  net::CountdownBroadcast broadcast;
  // CurrentTime carries the full length of the countdown here, not the time that has passed.
  broadcast.CurrentTime = countdownTime;
  m_PlayzoneManager->BroadcastData(MessageId::CountdownBroadcast, {}, broadcast);
  m_PlayzoneStateTime = net::PlayZoneState::CountDown;
  co_await Wait(countdownTime);
}

void VornPlayzoneSystemServer::SetNextCircle(float diameter) {
  engine::Random& random = engine::Local<engine::Random>();
  // From a diameter of 1000 to 600 the decrease is 400, so the centre moves at most 40 along each
  // axis, or about 57 diagonally. That is less than the 200 by which the radius shrinks, so the
  // new circle lies within the old one. A step that does not shrink keeps its centre.
  const float reach = MostCenterShift * std::max(m_Current.Diameter - diameter, 0.0F);
  m_NextCircle = {m_Current.Center, diameter};
  m_NextCircle.Center.x += random.NextFloat(-reach, reach);
  m_NextCircle.Center.z += random.NextFloat(-reach, reach);

  net::SpawnNextCircleBroadcast broadcast;
  broadcast.NextCirclePosition = engine::New<net::Position>(m_NextCircle.Center);
  broadcast.NextCircleScale = diameter;
  m_PlayzoneManager->BroadcastData(MessageId::SpawnNextCircleBroadcast, {}, broadcast);
  data::UserCache()->NextCirclePosition = broadcast.NextCirclePosition;
  data::UserCache()->NextCircleScale = diameter;
}

Routine VornPlayzoneSystemServer::ShrinkOvertime(Circle target, float duration, bool isDisappear) {
  m_PlayzoneStateTime = net::PlayZoneState::Shrinking;
  if (!isDisappear) OnStartShirnk(target.Center, target.Diameter);
  net::ShrinkBroadcast broadcast;
  broadcast.ShrinkingDuration = duration;
  broadcast.NextCirclePosition = engine::New<net::Position>(target.Center);
  broadcast.NextCircleScale = target.Diameter;
  broadcast.IsDisappear = isDisappear;
  m_PlayzoneManager->BroadcastData(MessageId::ShrinkBroadcast, {}, broadcast);

  // SetCircle overwrites m_Current in each frame, so the start is kept apart; otherwise each frame
  // would interpolate from an already shrunken circle. From 1000 to 600 in 20 seconds, the
  // diameter after 5 seconds is 900.
  const Circle start = m_Current;
  for (m_CurrentTime = 0; m_CurrentTime < duration; m_CurrentTime += Time::UnscaledDelta()) {
    const float share = m_CurrentTime / duration;
    SetCircle({engine::Lerp(start.Center, target.Center, share),
               engine::Lerp(start.Diameter, target.Diameter, share)});
    co_await engine::NextFrame();
  }
  // The loop ends before the share reaches 1, so the exact target is set here. For a duration of 0
  // the loop is skipped, which also avoids dividing by 0, and the circle jumps to the target.
  SetCircle(target);
  m_SettledDiameter = target.Diameter;
  m_HasShrunk = true;
}

void VornPlayzoneSystemServer::SetCircle(const Circle& circle) {
  m_Current = circle;
  m_CurrentCircle->SetPosition(circle.Center);
  // PlayzoneArea reads the diameter back from the x scale in the world, so the two agree only
  // while the objects above this one are unscaled.
  m_CurrentCircle->SetLocalScale({circle.Diameter, 1, circle.Diameter});
}

Routine VornPlayzoneSystemServer::ZoneDamageUpdate() {
  // A copy, because a death may change who is outside.
  std::vector<engine::Ref<VornActorCharacter>> victims;
  // The wait for the next frame is the loop's own step, so each continue below still gives up the
  // frame instead of spinning forever.
  for (float time = 0;; co_await engine::NextFrame()) {
    time += Time::UnscaledDelta();
    // The surplus is carried over: with an interval of 0.5, a time of 0.52 causes a tick and
    // leaves 0.02. There is at most one tick per frame, and a long frame is made up for in the
    // frames after it.
    if (time <= m_ZoneInterval) continue;
    // Before the first shrinking there is no interval, and the time must not accumulate.
    time = m_ZoneInterval > 0 ? time - m_ZoneInterval : 0;
    if (m_ZoneDamage <= 0) continue;

    victims = m_ActorOutsidePlayzone;
    for (const auto& character : victims) {
      if (!character || character->GetIsDead() || character->Dynamic().DebugIgnoreZoneDamage)
        continue;
      engine::Guard([&] {
        CombatSystem::I().PerformApplyDamage(
            character, {.Net = m_ZoneDamage,
                        .IsIgnoreImmune = true,
                        .DeadBy = net::ZarnExtendedDeadByEnvironment::AreaZone});
      });
    }
  }
}

void VornPlayzoneSystemServer::OnPlayerEnterPlayzone(VornActorCharacter& character) {
  // The area reports each character again and again, but erase finds it only on the first report
  // after it was outside, so one message is sent per change.
  if (std::erase(m_ActorOutsidePlayzone, &character) != 0) TellWhetherOutside(character, false);
}

void VornPlayzoneSystemServer::OnPlayerExitPlayzone(VornActorCharacter& character) {
  auto& outside = m_ActorOutsidePlayzone;
  if (std::find(outside.begin(), outside.end(), &character) != outside.end()) return;
  outside.push_back(&character);
  TellWhetherOutside(character, true);
}

void VornPlayzoneSystemServer::RepeatWhetherOutside(VornActorCharacter& character) {
  if (!m_PlayzoneManager) return;  // no zone before the match starts
  const auto& outside = m_ActorOutsidePlayzone;
  TellWhetherOutside(character,
                     std::find(outside.begin(), outside.end(), &character) != outside.end());
}

void VornPlayzoneSystemServer::TellWhetherOutside(const VornActorCharacter& character,
                                                  bool isOutside) {
  const int32_t userId = character.UID();
  net::ActorOutsidePlayzoneResponse response;
  // A dead character may remain in the list of those outside, so its death is checked here, at the
  // time of sending.
  response.IsOutside = isOutside && !character.GetIsDead();
  response.CurrentTime = m_CurrentTime;
  const auto& addresses = data::UserCache()->UserAddress;
  if (const auto address = addresses.find(userId); address != addresses.end()) {
    m_PlayzoneManager->SendData(MessageId::ActorOutsidePlayzoneResponse, address->second, response);
  }
  // Spectators are told even if the character itself has no address.
  ZarnFramework::GetSystem<VornMapSystem>()->SendDataToSpectator(
      userId, *m_PlayzoneManager, MessageId::ActorOutsidePlayzoneResponse, response);
}

}  // namespace battle
