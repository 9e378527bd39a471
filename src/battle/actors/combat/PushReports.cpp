/*
 * Translates the start or end of a push into a network record and hands it to the combat events.
 * Both records are members that each report overwrites, so their contents hold only until the next
 * report of the same kind.
 */
#include "battle/actors/combat/PushReports.h"

#include "battle/actors/combat/Naming.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

// The reports assign through these four shared positions without creating them, so the objects
// must exist before the first push.
PushReports::PushReports(CombatEvents& events) : m_Events(events) {
  for (Shared<net::Position>* position :
       {&m_CachedPushBroadcast.Direction, &m_CachedPushBroadcast.StartPosition,
        &m_CachedPushBroadcast.TargetPosition, &m_CachedStopPushBroadcast.TargetPosition}) {
    *position = Shared<net::Position>::New();
  }
}

// StartPosition is the actor's position at the time of this call, so report a push before moving
// the actor.
void PushReports::PerformPush(ActorRef actor, const Push& push) {
  if (!actor || !framework::IsServer()) return;
  net::PushBroadcast& record = m_CachedPushBroadcast;
  record.ActorUID = actor->UID();
  record.ActorType = uint8_t(actor->ActorType());
  record.TargetUID = IdOrNobody(push.TargetActor);
  record.TargetType = TypeOrNobody(push.TargetActor);
  record.Speed = push.Speed;
  record.Duration = push.Duration;
  record.LimitRadius = push.LimitRadius;
  *record.Direction = net::Position(push.Direction);
  *record.StartPosition = net::Position(actor->Position());
  *record.TargetPosition = net::Position(push.TargetPosition);
  record.IsDrag = push.IsDrag;
  record.IsHideActor = push.IsHideActor;
  record.IsIgnoreLowObstacle = push.IsIgnoreLowObstacle;
  m_Events.OnPush(actor, record);
}

void PushReports::PerformStopPush(ActorRef actor, Vector3 targetPosition, bool isReachDestination) {
  if (!actor || !framework::IsServer()) return;
  net::StopPushBroadcast& record = m_CachedStopPushBroadcast;
  record.UserId = actor->UID();
  record.UserType = uint8_t(actor->ActorType());
  *record.TargetPosition = net::Position(targetPosition);
  record.IsReachDestination = isReachDestination;
  m_Events.OnStopPush(actor, record);
}

}  // namespace battle
