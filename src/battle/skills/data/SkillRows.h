#pragma once

#include <cstdint>

#include "data/tables/SkillTables.h"
#include "net/protocol/appearance/StatusRecords.h"

namespace battle {

// A skill with one of its levels; both are none where there is no such skill.
struct SkillRows {
  engine::Shared<data::Skill> Skill;
  engine::Shared<data::SkillLevel> Level;

  explicit operator bool() const { return Skill && Level; }
};

using SkillEffectList = engine::List<engine::Shared<data::SkillEffect>>;

// The origins of the statuses that hits, moves, skills and items can cancel.
inline constexpr auto SkillOrItemOrigin = net::EffectOriginType(3);

// For enumerations that are sets of bits: whether the two share one.
template <class Flags>
constexpr bool SharesFlag(Flags a, Flags b) {
  return (int32_t(a) & int32_t(b)) != 0;
}

}  // namespace battle
