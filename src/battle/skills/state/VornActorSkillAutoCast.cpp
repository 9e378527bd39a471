/*
 * Starts and stops an actor's skills that need no button. Each entry follows one of two paths:
 * Tick checks state conditions such as idling or hit points, and TriggerSkill answers events of
 * the fight. Both end in SwitchOn, which casts active skills anew each time but starts passives
 * and auras only when they were off. SwitchOff undoes a passive or an aura and is harmless when
 * repeated. Starting a skill can lead back into this list, so times and flags are written before
 * the skill runs.
 */
#include "battle/skills/state/VornActorSkillAutoCast.h"

#include <algorithm>

#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/ActorLife.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/EffectTinker.h"

namespace battle {

using data::SkillConditionType;
using data::SkillType;
using engine::Time;

namespace {

// Relies on the order of the enumeration: the events must lie between these two values, both
// included, and state conditions outside them.
bool IsEvent(SkillConditionType type) {
  return type >= SkillConditionType::KillPVP && type <= SkillConditionType::ReceiveDamage;
}

// Never twice in one frame. Otherwise two skills that react to damage could trigger each other
// endlessly.
bool CheckReleaseTime(double releaseTime, const data::SkillCondition& condition) {
  // Negative refresh times count as 0, and the comparison is strict, so 0 seconds since the last
  // release is never enough.
  return std::max(condition.RefreshTime, 0.0f) < Time::Now() - releaseTime;
}

}  // namespace

float HitPointPercent(const VornActorBase& actor) {
  const int32_t most = actor.Static().HitPoint;
  // Multiplying first keeps whole percentages exact: 57 of 190 gives 5700 / 190 = 30. An actor
  // without maximum hit points counts as 0 percent.
  return most > 0 ? float(actor.Dynamic().HitPoint) * 100 / float(most) : 0;
}

void UseWithoutButton(VornActorBase& owner, VornActorBase* target, const SkillRows& rows,
                      net::EquipmentSubType source) {
  // Only the horizontal part of the facing is used, so the direction never points up or down.
  const Vector3 forward = owner.Forward();
  owner.Combat().PerformUseSkill(&owner, target, source, rows, {forward.x, 0, forward.z});
}

void ApplyPassive(VornActorBase& owner, const data::SkillLevel& level, bool isForce) {
  if (level.SkillEffects.IsNoneOrEmpty()) return;
  owner.Combat().PerformApplyStatus({.Caster = &owner,
                                     .Target = &owner,
                                     .TargetPosition = owner.Position(),
                                     .IsPassive = true,
                                     .IsForce = isForce,
                                     .IsApplySelf = true},
                                    level.SkillEffects.Items());
}

void CancelPassive(VornActorBase& owner, const data::SkillLevel& level) {
  if (level.SkillEffects.IsNoneOrEmpty()) return;
  owner.Combat().PerformCancelStatus(&owner, net::EffectOriginType::Skill,
                                     level.SkillEffects.Items());
}

// Replaces an entry of the same skill, ending it first, so the new one starts switched off. Skills
// without conditions are not taken, which matters because an empty list would otherwise hold at
// all times. A skill without a stored last use gets 0, so its refresh time counts from the start
// of the game time.
void VornActorSkillAutoCast::AddSkillAutoCast(const SkillRows& rows, net::EquipmentSubType source) {
  if (!rows || rows.Level->SkillConditionList.IsNoneOrEmpty()) return;
  RemoveSkillAutoCast(rows.Skill->Id);
  const bool isManualTrigger =
      std::ranges::any_of(rows.Level->SkillConditionList,
                          [](const auto& condition) { return IsEvent(condition->ConditionType); });
  m_Skills.push_back(
      engine::New<SkillAutoCastData>(SkillAutoCastData{.Rows = rows,
                                                       .EquipmentSubType = source,
                                                       .StartTime = Time::Now(),
                                                       .ReleaseTime = m_LastUses[rows.Skill->Id],
                                                       .IsManualTrigger = isManualTrigger}));
}

void VornActorSkillAutoCast::RemoveSkillAutoCast(int32_t skillId) {
  const auto found =
      std::ranges::find(m_Skills, skillId, [](const auto& skill) { return skill->Rows.Skill->Id; });
  if (found == m_Skills.end()) return;
  // The copy keeps the record alive after the erase. Erasing first means that the skill is already
  // gone from the list while its effects are being ended.
  const Shared<SkillAutoCastData> skill = *found;
  m_Skills.erase(found);
  SwitchOff(*skill);
}

void VornActorSkillAutoCast::RemoveAllSkillAutoCast() {
  while (!m_Skills.empty()) RemoveSkillAutoCast(m_Skills.back()->Rows.Skill->Id);
}

// A skill can change the list, so both loops keep a reference to the record and use indexes.
void VornActorSkillAutoCast::TriggerSkill(SkillConditionType event, VornActorBase* target) {
  if (!IsEvent(event)) return;
  for (std::size_t i = 0; i < m_Skills.size(); ++i) {
    const Shared<SkillAutoCastData> skill = m_Skills[i];
    // Every condition must be of this event and have its refresh time behind it.
    const bool holds =
        std::ranges::all_of(skill->Rows.Level->SkillConditionList, [&](const auto& condition) {
          return condition->ConditionType == event &&
                 CheckReleaseTime(skill->ReleaseTime, *condition);
        });
    if (holds) SwitchOn(*skill, target);
  }
}

void VornActorSkillAutoCast::Tick() {
  for (std::size_t i = 0; i < m_Skills.size(); ++i) {
    const Shared<SkillAutoCastData> skill = m_Skills[i];
    // Asked again for each skill, so it reflects what the earlier ones in this loop did.
    const bool isStanding = IsStanding(m_Self);
    // Event skills are left as they are, so a passive started by an event lasts until the owner no
    // longer stands or the skill is removed.
    if (isStanding && skill->IsManualTrigger) continue;
    if (isStanding && CheckSkillAutoCastCondition(*skill)) {
      // Renewed in each frame in which the conditions hold. For an aura this makes the refresh
      // time a pause after its end: with 5 seconds, one that ended at 20 can return after 25.
      skill->ReleaseTime = Time::Now();
      SwitchOn(*skill, nullptr);
    } else {
      SwitchOff(*skill);
    }
  }
}

bool VornActorSkillAutoCast::CheckSkillAutoCastCondition(SkillAutoCastData& skill) const {
  // The refresh time is a pause between two casts. It does not end an active passive skill or aura.
  const bool isLasting = skill.IsUse && skill.Rows.Skill->Type != SkillType::Active;
  // The loop does not stop at the first failure, because the idle condition must still restart its
  // clock when the owner moves.
  bool holds = true;
  for (const Shared<data::SkillCondition>& condition : skill.Rows.Level->SkillConditionList) {
    holds &= isLasting || CheckReleaseTime(skill.ReleaseTime, *condition);
    if (condition->ConditionType == SkillConditionType::Idle) {
      if (m_Self.IsMoving) skill.StartTime = Time::Now();
      // With a minimum of 3, an owner that stopped at 10 meets this from 13 on.
      holds &= !m_Self.IsMoving && condition->MinValue <= Time::Now() - skill.StartTime;
    } else if (condition->ConditionType == SkillConditionType::Hp) {
      const float percent = HitPointPercent(m_Self);
      // Both limits are included, so exactly 30 percent meets a maximum of 30.
      holds &= condition->MinValue <= percent && percent <= condition->MaxValue;
    }
  }
  return holds;
}

void VornActorSkillAutoCast::SwitchOn(SkillAutoCastData& skill, VornActorBase* target) {
  const bool wasInUse = std::exchange(skill.IsUse, true);
  const SkillType type = skill.Rows.Skill->Type;
  if (type == SkillType::Active) {
    // Stored before the cast, so that an event raised by the cast finds the skill already used in
    // this frame.
    m_LastUses[skill.Rows.Skill->Id] = skill.ReleaseTime = Time::Now();
    UseWithoutButton(m_Self, target, skill.Rows, skill.EquipmentSubType);
  } else if (!wasInUse && type == SkillType::PassiveAura) {
    UseWithoutButton(m_Self, &m_Self, skill.Rows, skill.EquipmentSubType);
  } else if (!wasInUse && type == SkillType::Passive) {
    ApplyPassive(m_Self, *skill.Rows.Level, false);
  }
}

void VornActorSkillAutoCast::SwitchOff(SkillAutoCastData& skill) {
  // The flag falls for all types, but an active skill has nothing to undo. An aura ends with its
  // skill object, a passive by cancelling its effects.
  if (!std::exchange(skill.IsUse, false)) return;
  const data::Skill& row = *skill.Rows.Skill;
  if (row.Type == SkillType::PassiveAura) m_Self.ActorSkill().RemoveSkillObjectData(row.Id);
  if (row.Type == SkillType::Passive) CancelPassive(m_Self, *skill.Rows.Level);
}

}  // namespace battle
