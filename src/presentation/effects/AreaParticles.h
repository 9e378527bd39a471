#pragma once

#include <vector>

#include "battle/skills/casting/SkillVisuals.h"
#include "net/protocol/map/AreaEffectRecords.h"

namespace battle {
class AreaEffect;
}

namespace presentation {

// Shows the particles of the map areas near the followed character. Actors in a swamp, in mud, in a
// healing circle or on a speed plate have particles too, which are hidden together with the actor.
class AreaParticles : public engine::Component {
 public:
  void OnCreate() override;

 private:
  struct Shown {
    engine::Ref<engine::Component> Owner;  // an area or an actor
    net::ZarnAreaEffect Kind = {};
    battle::ShownEffect Particle;
  };

  void OnAreaInSight(battle::AreaEffect& area, bool isInSight);
  void OnActorInArea(battle::VornActorBase& actor, net::ZarnAreaEffect kind, bool isInside);
  // Null if nothing is shown.
  const Shown* Find(const engine::Component& owner, net::ZarnAreaEffect kind);

  std::vector<Shown> m_Shown;
};

}  // namespace presentation
