#pragma once

#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/skills/ActorLife.h"
#include "engine/core/Object.h"

namespace battle::client {
class Targeting;
}

namespace presentation {

// The pooled markers below the actors at which the local player aims, and the ring below the
// selected one. They follow the actors but are not their children, so they do not end up in an
// actor's pool.
class TargettingSystem : public engine::Component {
 public:
  void Follow(battle::client::Targeting& targeting);

  // Actors that are neither friends nor enemies get no marker.
  void Target(battle::ActorRef target);
  void Untarget(battle::ActorRef target);
  void UntargetAll();
  void ShowSelection(battle::ActorRef selected);

  void OnLateUpdate() override;

 private:
  struct Marker {
    battle::ActorLife Actor;
    engine::Ref<engine::Object> Object;
    float Age = 0;  // seconds
  };

  Marker Take(battle::VornActorBase& actor, const std::string& name);
  // False if the actor has died or no longer exists.
  static bool Place(Marker& marker, float height);
  static void ReturnObject(Marker& marker);

  std::vector<Marker> m_Markers;
  Marker m_TargetIndicator;
};

}  // namespace presentation
