#pragma once

#include <cstdint>

#include "data/tables/SkillTables.h"
#include "net/protocol/appearance/StatusRecords.h"

namespace battle {

// A skill with one of its levels; both are none if there is no such skill.
struct SkillRows {
  engine::Shared<data::Skill> Skill;
  engine::Shared<data::SkillLevel> Level;

  explicit operator bool() const { return Skill && Level; }
};

using SkillEffectList = engine::List<engine::Shared<data::SkillEffect>>;

}  // namespace battle
