#pragma once

#include <map>
#include <optional>

#include "battle/actors/BattleTypes.h"
#include "data/tables/ProgressionTables.h"

namespace battle {

class Experience;

// Counts the heals, buffs and debuffs that a caster gives, and rewards them with experience.
class SupportCredit {
 public:
  explicit SupportCredit(Experience& experience) : m_Experience(experience) {}

  // Healing a target that is unhurt does not count.
  void CreditHeal(VornActorBase& caster, const VornActorBase& target, int32_t amount);
  void CreditSkill(VornActorBase& caster, const VornActorBase& target, const data::Skill& skill,
                   const data::SkillLevel& level);

 private:
  using Rewards = std::map<std::pair<data::ActionKey, data::ActionTarget>, int32_t>;

  void Pay(VornActorBase& caster, data::ActionKey action, data::ActionTarget target);
  static Rewards ReadRewards();

  Experience& m_Experience;
  std::optional<Rewards> m_SupportExpDict;  // read when it is first needed
};

}  // namespace battle
