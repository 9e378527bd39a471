#pragma once

#include <vector>

#include "battle/skills/casting/SkillVisuals.h"
#include "net/protocol/map/AreaEffectRecords.h"

namespace battle {
class AreaEffect;
}

namespace presentation {

// Shows the particle of each map area near the followed character, and one on each actor that
// stands in a swamp, in mud, in a healing circle or on a speed plate. The latter hide with their
// actor.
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
  // Null where nothing is shown.
  const Shown* Find(const engine::Component& owner, net::ZarnAreaEffect kind);

  std::vector<Shown> m_Shown;
};

}  // namespace presentation
