/*
 * Raises the caster's tallies for a heal or skill, then looks up the matching reward and grants it
 * as experience. Tallies change wherever the credit functions run, but Pay acts only on the
 * server. The rewards are read from the tables once and kept, so later changes to the tables have
 * no effect on this object.
 */
#include "battle/actors/combat/SupportCredit.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"
#include "battle/actors/combat/Experience.h"
#include "battle/skills/data/VornSkillManager.h"
#include "data/masterdata/Rows.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {
namespace {

using data::ActionKey;
using data::ActionTarget;

// A level without effects has none of the type, and entries whose effect is not found are passed
// over.
bool HasEffectOfType(const data::SkillLevel& level, data::EffectType type) {
  return level.SkillEffects && std::ranges::any_of(level.SkillEffects, [type](const auto& entry) {
           const Shared<data::Effect> effect = VornSkillManager::GetEffectData(entry->EffectId);
           return effect && effect->Type == type;
         });
}

// Compares identity only: whoever is not the caster counts as a team member, so callers use it
// just for heals and buffs.
ActionTarget SelfOrMate(const VornActorBase& caster, const VornActorBase& target) {
  return &caster == &target ? ActionTarget::Self : ActionTarget::TeamMember;
}

}  // namespace

void SupportCredit::CreditHeal(VornActorBase& caster, const VornActorBase& target, int32_t amount) {
  if (caster.ActorStatistics().IsSpar) return;
  // Credit a heal before applying it. A heal from 90 to a maximum of 100 counts now, but would be
  // turned away once the target stands at 100.
  if (target.Dynamic().HitPoint >= target.Static().HitPoint) return;
  ++caster.Dynamic().HealCount[target.UID()];
  caster.Dynamic().HealAmount[target.UID()] += amount;
  Pay(caster, ActionKey::Heal, SelfOrMate(caster, target));
}

void SupportCredit::CreditSkill(VornActorBase& caster, const VornActorBase& target,
                                const data::Skill& skill, const data::SkillLevel& level) {
  // An aura repeats itself without end.
  if (caster.ActorStatistics().IsSpar || skill.Type == data::SkillType::PassiveAura) return;
  DynamicStatistics& tallies = caster.Dynamic();
  const bool isDebuff = HasEffectOfType(level, data::EffectType::Debuff);
  // Against monsters only debuffs count, in a single total without a tally per target.
  if (target.IsMonster()) {
    if (!isDebuff) return;
    ++tallies.DebuffMonster;
    Pay(caster, ActionKey::Debuff, ActionTarget::Monster);
    return;
  }
  ++tallies.SkillTypeAmount[skill.Type][target.UID()];
  if (HasEffectOfType(level, data::EffectType::Buff)) {
    ++tallies.SkillTypeAmount[data::SkillType::Buff][target.UID()];
    Pay(caster, ActionKey::Buff, SelfOrMate(caster, target));
  }
  if (isDebuff) {
    ++tallies.SkillTypeAmount[data::SkillType::Debuff][target.UID()];
    // A debuff on the caster itself is tallied but earns nothing.
    if (&caster != &target) Pay(caster, ActionKey::Debuff, ActionTarget::EnemyPlayer);
  }
}

void SupportCredit::Pay(VornActorBase& caster, ActionKey action, ActionTarget target) {
  if (!framework::IsServer()) return;
  if (!m_SupportExpDict) m_SupportExpDict = ReadRewards();
  const auto reward = m_SupportExpDict->find({action, target});
  if (reward == m_SupportExpDict->end()) return;
  m_Experience.PerformApplyExperience(&caster, float(reward->second), data::RefAttribute::None);
}

SupportCredit::Rewards SupportCredit::ReadRewards() {
  Rewards rewards;
  data::Tables().ForEachRow<data::ActivityReward>([&](const Shared<data::ActivityReward>& reward) {
    const auto detail = data::FindRow<data::ActivityDetail>(reward->ActivityDetailId);
    if (reward->Key == data::RewardKey::EXP && detail &&
        detail->Group == data::ActivityGroup::Support) {
      // If two rows share action and target, the one read later replaces the earlier reward.
      rewards[{detail->Key, detail->Target}] = reward->RewardValue;
    }
  });
  return rewards;
}

}  // namespace battle
