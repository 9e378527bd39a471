/*
 * Starts the effects of one application as statuses of the receiver. ApplyAll sorts the list and
 * hands it to DoApplyStatus, which filters and rolls; ApplyWithChildren then starts an effect and
 * calls DoApplyStatus again for its children. The whole recursion shares one list of applied ids.
 * ApplyOne uses neither that list nor the parent rules.
 */
#include "battle/actors/StatusEntry.h"

#include <algorithm>

#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorBase.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"

namespace battle {
namespace {

using EffectRow = Shared<data::SkillEffect>;

data::EffectType TypeOf(const EffectRow& skillEffect) {
  return VornSkillManager::GetEffectData(skillEffect->EffectId)->Type;
}

// Draws before looking at isForce, so a forced effect uses up a draw too and later rolls do not
// shift. A Chance of 0.3 passes a roll of 0.3 and fails 0.31.
bool RollChance(const data::SkillEffect& skillEffect, bool isForce) {
  const float roll = RuleDice().NextFloat();
  return isForce || roll <= skillEffect.Chance;
}

}  // namespace

void StatusEntry::ApplyAll(SkillEffects skillEffects, std::vector<int32_t>& applied) {
  Scratch<EffectRow> byType;
  for (const EffectRow& skillEffect : skillEffects) {
    if (VornSkillManager::EffectOf(*skillEffect)) {
      // Inserting behind equal types keeps their incoming order: types 3, 1, 3 become 1, 3, 3 with
      // the first 3 still ahead.
      byType.insert(std::ranges::upper_bound(byType, TypeOf(skillEffect), {}, TypeOf), skillEffect);
    }
  }
  m_MainSkillEffects = byType;
  m_Applied = &applied;
  DoApplyStatus(byType, true, m_Application.IsForce);
}

bool StatusEntry::ApplyOne() {
  const data::SkillEffect& skillEffect = *m_Application.SkillEffect;
  if (m_Receiver.ActorStatusEffect().CheckImmunity(skillEffect.EffectId)) return false;
  if (!RollChance(skillEffect, m_Application.IsForce)) return false;
  m_Receiver.ActorStatusEffect().ApplyStatus(m_Application);
  return true;
}

void StatusEntry::DoApplyStatus(SkillEffects skillEffects, bool isCheckParent, bool isForce) {
  for (const EffectRow& skillEffect : skillEffects) {
    if (isCheckParent && skillEffect->ParentEffectId != 0) {
      if (!IsParentActivated(*skillEffect)) continue;
      isCheckParent = false;
    }
    if (m_Receiver.ActorStatusEffect().CheckImmunity(skillEffect->EffectId)) continue;
    // A child that was started under its parent turns up again in the sorted list. It is dropped
    // before the roll and so takes no draw.
    if (std::ranges::count(*m_Applied, skillEffect->Id) > 0) continue;
    if (RollChance(*skillEffect, isForce)) ApplyWithChildren(skillEffect);
  }
}

void StatusEntry::ApplyWithChildren(const EffectRow& skillEffect) {
  Scratch<EffectRow> children;
  for (const EffectRow& other : m_MainSkillEffects) {
    if (other != skillEffect && other->ParentEffectId == skillEffect->Id) children.push_back(other);
  }
  // A Random effect is neither started nor recorded itself. With an EffectValue of 2 it asks for
  // two of its children, which must still pass their own chance.
  if (VornSkillManager::GetEffectData(skillEffect->EffectId)->Key == data::EffectKey::Random) {
    const auto count = int32_t(skillEffect->EffectValue);
    DoApplyStatus(ObjectManager::GetRandomItemsFromList<EffectRow>(children, count), false, false);
    return;
  }
  Start(skillEffect);
  // Recorded before the children are tried, so effects that name each other as parent cannot
  // recurse without end.
  m_Applied->push_back(skillEffect->Id);
  DoApplyStatus(children, false, false);
}

bool StatusEntry::IsParentActivated(const data::SkillEffect& skillEffect) const {
  return m_Application.Caster &&
         std::ranges::count(m_Application.Caster->ActorSkill().ParentSkillEffectActivatedList,
                            skillEffect.ParentEffectId) > 0;
}

void StatusEntry::Start(const EffectRow& skillEffect) {
  m_Application.SkillEffect = skillEffect;
  m_Receiver.ActorStatusEffect().ApplyStatus(m_Application);
}

}  // namespace battle
