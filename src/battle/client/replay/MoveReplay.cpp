#include "battle/client/replay/MoveReplay.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/client/BattleLink.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/movement/NavigationSystem.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/Managers.h"
#include "net/transport/Channels.h"

namespace battle::client {

using engine::Time;
using engine::Vector2;
using framework::ZarnFramework;
using MessageId = net::Navigation::MessageId;

REGISTER_CLASS(MoveReplay, "Zarn.Vorn.Navigation.MoveReplay");

namespace {

constexpr float WarpErrorSquared = 0.4F;
// If a request was lost and sent again, the server continues in the old direction for a moment. And
// it stuns a moment before the client does. The character walks off such errors as well, instead of
// warping.
constexpr float LenientWarpErrorSquared = 6.25F;
constexpr double LenientSeconds = 1.5;  // after a request or a hold
constexpr float MostDrift = 0.6F;       // share of the walking speed
constexpr float LongestStep = 0.5F;     // metres; a longer step is a warp
constexpr double PingError = 0.1;       // seconds by which the last pings may be too short
// Seconds. Reports wait for lost packets and then arrive all at once, so only the last one counts.
constexpr double LongestDelay = 0.8;

}  // namespace

void MoveReplay::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "MoveReplay";
  m_NavigationManager = net::ManagerOf<net::Navigation::Manager>();
  if (!m_NavigationManager || framework::IsServer()) return SetEnabled(false);
  m_Navigation = ZarnFramework::GetSystem<NavigationSystem>();
  m_MapSystem = ZarnFramework::GetSystem<VornMapSystem>();
  m_MoveRequest.Direction = engine::New<net::Position>();
  m_Navigation->OnDirectionChanged.Add(this, &MoveReplay::SendDirection);
  m_NavigationManager->SetCallBack(MessageId::MoveCommandBroadcast, this,
                                   &MoveReplay::OnMoveCommandBroadcast);
}

void MoveReplay::SendDirection(Vector2 direction) {
  *m_MoveRequest.Direction = {direction.x, direction.y};
  m_NavigationManager->SendData(MessageId::MoveCommandRequest, m_MoveRequest, net::BattleChannel);
  m_LenientUntil = Time::UnscaledNow() + LenientSeconds;
}

void MoveReplay::OnFixedStep() {
  const CharacterRef own = m_Navigation ? LocalCharacter() : nullptr;
  if (!own) return;
  if (!own->IsMoveable()) m_LenientUntil = Time::UnscaledNow() + LenientSeconds;
  const Vector2 position = own->Position().XZ();
  Vector2 step = position - std::exchange(m_LastPosition, position);
  if (step.LengthSquared() > LongestStep * LongestStep) return m_Trail.Clear();
  // A correction moves the whole trail. Otherwise the same error would be corrected again and
  // again.
  if (step != Vector2::Zero)
    step -= m_Navigation->ErrorPosition() * own->Static().MovementSpeed * Time::FixedDelta();
  m_Trail.Add(step);
}

void MoveReplay::OnMoveCommandBroadcast(const Shared<net::MoveCommandBroadcast>& broadcast) {
  if (!data::UserCache()->IsLoggedIn) return;
  m_MapSystem->UpdateActorPosition(broadcast->UserId, *broadcast->UserPosition);
  const CharacterRef actor = FindCharacter(broadcast->UserId);
  if (!actor) return;

  const bool hasStopped = broadcast->Direction->ToVector2() == Vector2::Zero;
  const bool isOwn = actor->CharacterType == framework::ZarnCharacterType::Self && !IsObserving();
  if (!actor->IsMoveable()) {
    // Whoever is held glides to the place of his stop, because no other report will follow. The
    // player's own character is corrected as soon as it walks on.
    const bool walksOn = isOwn && m_Navigation->IsSteered();
    if (!hasStopped || walksOn || actor->IsPushing() || actor->GetIsDead()) return;
  }

  // The answer to a stop may arrive when the player is already walking again. It must not pull the
  // character back.
  const bool isLateStop = hasStopped && m_Navigation->SentDirection() != Vector2::Zero &&
                          actor->IsMoving && !actor->Dynamic().IsProvoked;
  if (isOwn && (!broadcast->IsServerForceMove || isLateStop))
    return Correct(*actor, *broadcast->UserPosition);
  Follow(*actor, *broadcast);
  if (isOwn) m_Navigation->SetErrorPosition({});
}

void MoveReplay::Follow(VornActorCharacter& actor, const net::MoveCommandBroadcast& broadcast) {
  const net::Position& place = *broadcast.UserPosition;
  const net::Position& direction = *broadcast.Direction;
  if (!actor.IsActiveAndEnabled()) return actor.WarpTo(place.ToVector3(), {.KeepTargeting = true});
  actor.SetMoveAnimation(direction.ToVector2() != Vector2::Zero);
  actor.SmoothMoveTo(place.X, place.Z, direction.X, direction.Z);
}

void MoveReplay::Correct(VornActorCharacter& actor, const net::Position& reported) {
  const auto errorWithin = [&](double seconds) {
    return m_Trail.ErrorOf(reported.ToVector2(), actor.Position().XZ(), seconds);
  };
  Vector2 error = errorWithin(SecondsOfRoundTrip() + PingError);
  const bool isLenient = Time::UnscaledNow() < m_LenientUntil;
  if (errorWithin(LongestDelay).LengthSquared() >
      (isLenient ? LenientWarpErrorSquared : WarpErrorSquared)) {
    actor.WarpTo(actor.Position() + Vector3(error.x, 0, error.y), {.KeepTargeting = true});
    m_LastPosition = actor.Position().XZ();
    error = {};
  }
  error = engine::MoveTowards(Vector2::Zero, error, MostDrift);
  m_Navigation->SetErrorPosition(error);
  actor.SetErrorPosition(error);
}

}  // namespace battle::client
