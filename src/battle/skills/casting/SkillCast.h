#pragma once

#include <memory>

#include "battle/skills/ActorLife.h"
#include "battle/skills/data/SkillRows.h"
#include "engine/math/Vector3.h"

namespace battle {

class VornSkillObject;

// One use of a skill, as it travels from the cast to its projectiles and hits.
struct SkillCast {
  ActorLife Caster;
  ActorLife Target;  // may be nobody
  engine::Shared<data::Skill> Skill;
  engine::Shared<data::SkillLevel> Level;
  engine::Shared<VornSkillObject> Asset;
  engine::Vector3 Direction;  // its length, up to 1, is the share of the skill's reach
  int32_t Seed = -1;
  int32_t ChainLength = 0;  // how many skills have led to this one
  // Shared by the copies of a cast whose projectiles last until its caster's move ends; else null.
  std::shared_ptr<bool> IsMoveOver;

  // The point aimed at, from where the caster stands now.
  engine::Vector3 EndPosition(const VornActorBase& caster) const;
};

// A time of a skill: normal attacks get faster with the caster's attack speed.
float PacedTime(float seconds, const data::Skill& skill, const VornActorBase& caster);

}  // namespace battle
