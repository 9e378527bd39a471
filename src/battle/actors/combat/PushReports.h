#pragma once

#include "battle/actors/combat/CombatEvents.h"
#include "battle/actors/combat/Push.h"

namespace battle {

// Announces, on the server, how a push begins and where it ends.
class PushReports {
 public:
  explicit PushReports(CombatEvents& events);

  void PerformPush(ActorRef actor, const Push& push);
  void PerformStopPush(ActorRef actor, Vector3 targetPosition, bool isReachDestination);

 private:
  CombatEvents& m_Events;
  net::PushBroadcast m_CachedPushBroadcast;
  net::StopPushBroadcast m_CachedStopPushBroadcast;
};

}  // namespace battle
