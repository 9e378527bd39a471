#pragma once

#include <memory>

#include "battle/skills/ActorLife.h"
#include "battle/skills/data/SkillRows.h"
#include "engine/math/Vector3.h"

namespace battle {

class VornSkillObject;

// One use of a skill. It is passed on from the cast to its projectiles and hits.
struct SkillCast {
  ActorLife Caster;
  ActorLife Target;        // may be none
  bool HasTarget = false;  // stays true when the target is gone
  engine::Shared<data::Skill> Skill;
  engine::Shared<data::SkillLevel> Level;
  engine::Shared<VornSkillObject> Asset;
  engine::Vector3 Direction;  // the length, up to 1, is the share of the skill's reach
  int32_t Seed = -1;
  int32_t ChainLength = 0;  // number of skills that were chained before this one
  // Set if the skill's projectiles end with the caster's movement, and shared by all copies of the
  // cast. Otherwise null.
  std::shared_ptr<bool> IsMoveOver;

  // The target point, measured from the caster's present position.
  engine::Vector3 EndPosition(const VornActorBase& caster) const;
};

// A duration of a skill. Normal attacks get shorter with the caster's attack speed.
float PacedTime(float seconds, const data::Skill& skill, const VornActorBase& caster);

}  // namespace battle
