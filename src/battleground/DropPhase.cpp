/*
 * Leads the local player from the sparring into the match. m_Step moves from Sparring through
 * Choosing and Warping to Landed. Incoming messages mostly store data or update the drop map,
 * while Update decides from the match time and the stored answer when to open the map and start
 * the warp. The end of the cinematic then activates the character, and BeginPlay waits until the
 * general landing time before it releases the player.
 */
#include "battleground/DropPhase.h"

#include <utility>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorBase.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/VornActorControl.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/client/BattleLink.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/VornWorldMapObject.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/movement/NavigationSystem.h"
#include "battleground/ActorEffects.h"
#include "battleground/MatchState.h"
#include "battleground/MatchView.h"
#include "battleground/hud/HudVisibility.h"
#include "data/cache/VornUserCache.h"
#include "data/catalogue/AnimationType.h"
#include "data/config/GameConfigModel.h"
#include "engine/navigation/NavAgent.h"
#include "framework/actor/ZarnCharacterType.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/ScreenSet.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/position/Position.h"
#include "net/protocol/spawn/DropoutRecords.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/hud/map/VornLayerDropout.h"

namespace battleground {

using battle::client::Listen;
using data::AnimationType;
using framework::ZarnCharacterType;
using net::MatchTimeState;

namespace {

battle::VornMapSystem& Map() {
  return *framework::ZarnFramework::GetSystem<battle::VornMapSystem>();
}

ZarnCharacterType RelationOf(int32_t userId) {
  const int32_t ownId = data::UserCache()->UserId();
  if (userId == ownId) return ZarnCharacterType::Self;
  return Map().IsInParty(ownId, userId) ? ZarnCharacterType::Ally : ZarnCharacterType::Enemy;
}

float FallTime() {
  const data::GameConfigModel& config = data::GameConfigModel::I();
  return float(config.ParachuteDropTime + config.ParachuteSlowDropTime);
}

void Place(battle::VornActorCharacter& actor, const net::Position& position) {
  actor.WarpTo(position.ToVector3());
  // The map gets the position read back from the actor, so the two agree even if the warp ends
  // somewhere other than requested.
  Map().UpdateActorPosition(actor.UID(), net::Position(actor.Position()));
}

}  // namespace

DropPhase::DropPhase(const MatchState& state, MatchView& view, HudVisibility& visibility)
    : m_State(state), m_View(view), m_Visibility(visibility) {
  using net::Dropout::Manager;
  using Id = net::Dropout::MessageId;
  Listen<Manager>(Id::DropoutResponse, this, &DropPhase::OnDropoutResponse);
  Listen<Manager>(Id::DropoutBroadcast, this, &DropPhase::OnDropoutBroadcast);
  Listen<Manager>(Id::DropoutInformResponse, this, &DropPhase::OnDropoutInformResponse);
  Listen<Manager>(Id::DropoutInformBroadcast, this, &DropPhase::OnDropoutInformBroadcast);
}

void DropPhase::AddScreens(framework::ScreenSet& screens) {
  screens.Add("BattleGround/VornLayerDropout", framework::Hidden, m_LayerDropout);
}

// The seconds mean different things: in Parachute they are the time left until the drop, in
// MatchStart the time since the start. With a fall of 10 seconds and a message that says 3,
// landing is 7 seconds away. Both are stored as points in time, so a later reader can work out
// what remains.
void DropPhase::SetMatchTime(MatchTimeState state, float seconds) {
  const double now = engine::Time::UnscaledNow();
  if (state == MatchTimeState::Parachute) m_DropsAt = now + seconds;
  if (state == MatchTimeState::MatchStart) m_LandsAt = now + FallTime() - seconds;
}

// Goes to the end of the phase without map or cinematic. Update does nothing from then on, but
// BeginPlay still waits for the landing time.
void DropPhase::Skip() {
  m_Step = Step::Landed;
  BeginPlay();
}

void DropPhase::Update() {
  // Once the warp has begun, the callback of the cinematic makes the last step, so there is
  // nothing left to do here.
  if (m_Step >= Step::Warping || !m_State.m_IsLoggedIn || MatchState::IsOver()) return;
  const data::VornUserCache& cache = *data::UserCache();
  if (MatchState::IsSparring(cache.TimeState)) return;
  const bool isDropTime = cache.TimeState == MatchTimeState::Parachute;
  // This does not return, so if the drop time has already passed or the answer is there, the warp
  // starts in the same call. The map opens only if there is still time to choose.
  if (m_Step == Step::Sparring) {
    m_Step = Step::Choosing;
    EndSparring();
    if (isDropTime) OpenMap();
  }
  // An answer starts the warp even before the drop time ends. Without one, the player waits until
  // that time is over and then gets the cinematic alone, with no position from an answer.
  if (!m_Answer && isDropTime) return;

  m_Step = Step::Warping;
  const ui::VornLayerDropout::EndCallback land{this, &DropPhase::OnDropoutResponseEndCinematic};
  if (m_Answer) {
    m_LayerDropout->CallDropoutResponse(
        *m_Answer, {this, &DropPhase::OnDropoutResponseSpawnPlayerPosition}, land, cache.UserId());
  } else {
    m_LayerDropout->PlayCinematic(land, cache.UserId());
  }
}

void DropPhase::EndSparring() {
  online::VornGameAnalytics::CombatWarp();
  // Remains set until BeginPlay finds that the landing time has passed. The camera, switched off
  // below, comes back at the end of the cinematic.
  m_Visibility.Set(Dropping, true);
  m_View.SetEnabledCamera(false);
  // Removes the aims, markers and projectiles of the sparring, but does not end the battle.
  battle::CombatSystem::I().Reset();
  battle::CombatSystem::I().IsOnBattle = true;
}

void DropPhase::OpenMap() {
  m_LayerDropout->DialogShow(true);
  m_LayerDropout->SetUserId(data::UserCache()->UserId());
  m_LayerDropout->SetTeam();
  m_LayerDropout->SetMap(m_View.MapObject()->DropoutSprite);
  // The rest is worked out on opening: if 20 seconds were announced and the map opens 2 seconds
  // later, it counts down from 18.
  m_LayerDropout->SetupDropoutCountdown(float(m_DropsAt - engine::Time::UnscaledNow()));
}

void DropPhase::OnDropoutInformResponse(const net::DropoutInformResponse& record) {
  if (m_Step == Step::Choosing) m_LayerDropout->CallDropoutInformResponse(record);
}

void DropPhase::OnDropoutInformBroadcast(const net::DropoutInformBroadcast& record) {
  // Choices of other players matter only while the map is open for choosing; later ones are
  // dropped.
  if (m_Step == Step::Choosing)
    m_LayerDropout->CallDropoutInformBroadcast(record, RelationOf(record.UserId));
}

void DropPhase::OnDropoutBroadcast(const net::DropoutBroadcast& record) {
  if (!record.DropPosition || MatchState::IsOver()) return;
  // The map screen is optional here: the character is moved below whether or not the screen is
  // showing.
  if (m_LayerDropout->IsVisible())
    m_LayerDropout->CallDropoutBroadcast(record, RelationOf(record.UserId));
  const battle::CharacterRef actor = battle::FindCharacter(record.UserId);
  if (!actor) return;
  Place(*actor, *record.DropPosition);
  if (!battle::IsLocalCharacter(*actor)) return;
  // The character may have disappeared or become inactive by the end of the fall, so it is tested
  // again when the timer runs.
  m_View.CallAfter(FallTime(), [actor] {
    if (actor && actor->IsActiveInScene()) PlayEffectOn(*actor, "P_LandingEffect");
  });
}

void DropPhase::OnDropoutResponse(const engine::Shared<net::DropoutResponse>& record) {
  // An answer without a position is ignored, and Update then goes on as if none had come. This
  // also guarantees that a stored answer has a position, on which
  // OnDropoutResponseSpawnPlayerPosition relies.
  if (!record->DropPosition) return;
  m_Answer = record;
  OnPlayerCount(record->TotalPlayer);
  // The server has just ended the statuses of the sparring, without a message for each.
  for (const auto& [userId, entry] : data::UserCache()->ActorDict) {
    // The dictionary can also hold actors that are not characters; they have no such statuses to
    // remove here.
    const auto actor = entry.As<battle::VornActorCharacter>();
    if (!actor) continue;
    actor->ActorStatusEffect().RemoveAllStatus();
    actor->AC->SetAnimationSpeed(1);
  }
}

void DropPhase::OnDropoutResponseSpawnPlayerPosition(const net::DropoutResponse& record) {
  if (const battle::CharacterRef self = battle::LocalCharacter()) {
    Place(*self, *record.DropPosition);
    // Clears a resurrection that is still pending and sets the death flag from the character's
    // real state, so that no animation from the sparring plays after the warp.
    self->AC->ResetTrigger(AnimationType::Resurrection);
    self->AC->SetBoolean(AnimationType::Die, self->GetIsDead());
  }
}

void DropPhase::OnDropoutResponseEndCinematic(int32_t) {
  // Set before the test for the end of the match, so that the phase counts as finished in either
  // case and a later Cancel has nothing to abort.
  m_Step = Step::Landed;
  if (MatchState::IsOver()) return;
  if (const battle::CharacterRef self = battle::LocalCharacter()) {
    self->IsLanded = true;
    self->SetActive(true);
    self->AC->SetTrigger(AnimationType::Landing);
    PlayEffectOn(*self, "P_WarpIn");
    m_View.Follow(*self);
  }
  m_View.SetEnabledCamera(true);
  BeginPlay();
  online::VornGameAnalytics::CombatStartBattle();
}

// After a slow start, the warp is shorter than the fall of the others. The server lets nobody act
// before all have landed.
void DropPhase::BeginPlay() {
  // If the cinematic ends 7 seconds into a fall of 10, 3 seconds are left. The timer calls this
  // method again, which measures anew, so a timer that fires slightly early only leads to another
  // short wait.
  const auto left = float(m_LandsAt - engine::Time::UnscaledNow());
  m_Visibility.Set(Dropping, left > 0);
  if (left > 0) {
    m_View.CallAfter(left, [this] { BeginPlay(); });
  } else if (battle::LocalCharacter()) {
    // The server waits for this sign that the player can act.
    framework::ZarnFramework::GetSystem<battle::NavigationSystem>()->Navigate({}, false);
  }
}

void DropPhase::Cancel() {
  // The step is set to Landed before anything else, so Update stays idle and a second call returns
  // at once. The screen may not have been created yet.
  if (std::exchange(m_Step, Step::Landed) == Step::Landed || !m_LayerDropout) return;
  m_LayerDropout->Abort();
}

}  // namespace battleground
