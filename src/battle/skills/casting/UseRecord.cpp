/*
 * Fills the message about one use of a skill from its rows and the caster's state.
 */
#include "battle/skills/casting/UseRecord.h"

#include "battle/actors/VornActorBase.h"
#include "battle/skills/state/VornActorSkill.h"

namespace battle {

net::SkillCommandBroadcast DescribeUse(VornActorBase& caster, const SkillRows& rows,
                                       int32_t sequence, int32_t comboSequence) {
  net::SkillCommandBroadcast use;
  use.UserId = caster.UID();
  use.UserType = uint8_t(caster.Kind());
  use.SkillId = uint16_t(rows.Skill->Id);
  use.SkillLevel = uint8_t(rows.Level->Level);
  // Only the low eight bits are sent, so sequence 256 goes out as 0.
  use.Sequence = uint8_t(sequence);
  use.ComboSequence = uint8_t(comboSequence);
  use.Cooldown = caster.ActorSkill().CalculateSkillCooldown(rows.Level->CooldownTime,
                                                            rows.Skill->IsNormalAttack);
  use.IntervalCooldown = rows.Level->IntervalCooldownTime;
  // Must follow the assignment of Cooldown, which is the base of this bonus. The bonus travels in
  // its own field and is not added to Cooldown here.
  use.AdditionalCooldown = caster.ActorStatistics().CheckBonusStatistic(
      data::EffectKey::Cooldown, data::RefAttribute::AfterUseSkill, use.Cooldown);
  return use;
}

}  // namespace battle
