#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace battle {

class VornActorBase;

// A bush or similar hiding place. It needs a trigger collider on the same object, on the layer
// "HidingArea". Actors inside are hidden. Enemies inside become visible while a living member of
// the player's party is in the same place.
class HidingArea : public engine::Component {
 public:
  static bool Covers(const VornActorBase& actor);
  // Whether a living member of the party is in the same hiding place as the actor.
  static bool IsShared(const VornActorBase& actor, int32_t partyId);

  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void OnDisable() override;

 private:
  struct Visitor {
    engine::Ref<VornActorBase> Actor;
    bool IsEnemy = false;
    bool IsAlly = false;  // neither for monsters nor for the dead
  };

  void OnDead(engine::Ref<VornActorBase> actor, engine::Ref<VornActorBase> killer);
  void StopSharing(Visitor& visitor);
  bool HasAlly() const;
  void SetEnemiesHiding(bool isHiding);

  std::vector<Visitor> m_Visitors;
};

}  // namespace battle
