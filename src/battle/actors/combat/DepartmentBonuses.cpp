/*
 * Gives and withdraws the statuses that come with the departments of a party's living members. One
 * operation collects, for a single actor, what the departments in its party offer. The other
 * spreads a single actor's department over the party, or cancels it there. Both read the effects
 * from the department's master data row and use the same origin type, which the cancel call passes
 * along with the effects.
 */
#include "battle/actors/combat/DepartmentBonuses.h"

#include <algorithm>
#include <set>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/PartyOf.h"
#include "battle/actors/combat/StatusRules.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {
namespace {

constexpr auto Origin = net::EffectOriginType::Department;

// Yields an empty list when the row or its effect list is absent, which PerformDepartmentStatus
// takes as nothing to do.
Scratch<Shared<data::SkillEffect>> EffectsOf(int32_t departmentId) {
  const auto department = data::FindRow<data::CharacterDepartment>(departmentId);
  if (!department || !department->DepartmentEffectList) return {};
  return AsSkillEffects(department->DepartmentEffectList);
}

}  // namespace

void DepartmentBonuses::ApplyAllPartyDepartmentStatus(VornActorCharacter& actor,
                                                      bool isIncludeSelf) {
  std::set<int32_t> given;
  for (const CharacterRef& member : PartyOf(actor)) {
    if ((member == &actor && !isIncludeSelf) || member->GetIsDead()) continue;
    // Runs after the check for dead or excluded members, so they do not use up their department
    // and another living member can still give it. Living members of departments 3, 3 and 5 lead
    // to two calls.
    if (!given.insert(member->DepartmentId).second) continue;
    actor.ApplyStatus({.Caster = member.Get(),
                       .Target = &actor,
                       .OriginType = Origin,
                       .IsPassive = true,
                       .IsForce = true},
                      EffectsOf(member->DepartmentId));
  }
}

void DepartmentBonuses::PerformDepartmentStatus(VornActorCharacter& actor, bool isCancel) {
  if (!framework::AppliesRules()) return;
  const auto effects = EffectsOf(actor.DepartmentId);
  if (effects.empty()) return;
  std::vector<CharacterRef> living = PartyOf(actor);
  std::erase_if(living, [](CharacterRef member) { return member->GetIsDead(); });
  const bool isGivenByAnother = std::ranges::any_of(living, [&](CharacterRef member) {
    return member != &actor && member->DepartmentId == actor.DepartmentId;
  });
  // While another living member shares the department, the bonus neither starts nor ends with this
  // actor. If A and B both belong to 3, cancelling for A stops here because B still provides it.
  if (isGivenByAnother) return;
  for (const CharacterRef& member : living) {
    if (isCancel) {
      m_Statuses.PerformCancelStatus(member, Origin, effects);
    } else {
      m_Statuses.PerformApplyStatus({.Caster = &actor,
                                     .Target = member.Get(),
                                     .OriginType = Origin,
                                     .IsPassive = true,
                                     .IsForce = true,
                                     .IsApplySelf = member == &actor},
                                    effects);
    }
  }
}

}  // namespace battle
