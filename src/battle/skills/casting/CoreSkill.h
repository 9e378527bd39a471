#pragma once

#include "battle/skills/casting/SkillCast.h"
#include "battle/skills/casting/SkillVisuals.h"
#include "framework/core/ZarnSingleton.h"

namespace battle {

// Performs skills: the cast time, the caster's movement, the release with its hits or projectiles,
// and the skills chained after it. Every side runs the same steps; the combat rules act only where
// the rules apply. Casts run on this component, so they test their caster after each wait.
class CoreSkill : public framework::ZarnSingleton<CoreSkill> {
 public:
  // Runs up to the first wait before it returns. The target may be null.
  void UseSkill(VornActorBase& caster, VornActorBase* target, const SkillRows& rows,
                const engine::Vector3& direction, int32_t seed);
  void StopCasting(VornActorBase& caster);

  // These show something on a client and do nothing on the battle server.
  static void ReserveEffects(int32_t amount);
  // Most charged skills hold their caster in place, who turns to where they point.
  static void ShowCharge(VornActorBase& caster, const VornSkillObject& skillObj,
                         const engine::Vector3& direction);
  static void GetChargeEffect(VornActorBase& caster, const VornSkillObject& skillObj);
  static void GetHitEffect(VornActorBase& target, VornActorBase* caster,
                           const VornSkillObject& skillObj);
  static void DoCameraShake(const VornSkillObject& skillObj, const engine::Vector3& targetPosition,
                            float skillRadius, VornActorBase* caster, VornActorBase* target);

 private:
  void Start(SkillCast cast);
  engine::Routine Casting(SkillCast cast);
  engine::Routine Release(SkillCast cast, engine::Vector3 endPosition);
  void AwaitMoveEnd(const SkillCast& cast, VornActorBase& caster);
  engine::Routine OnMove(SkillCast cast, engine::Vector3 endPosition);
  void ScheduleEndAnimation(const SkillCast& cast, const VornActorBase& caster);
  // With a recheck radius, a single target counts only that close to the caster.
  engine::Routine Cast(SkillCast cast, float recheckSingleRadius);
  void DoContinueSkill(const SkillCast& cast, int32_t skillId, int32_t skillLevel);
  void DoContinueSkillFromEffect(const SkillCast& cast);
};

}  // namespace battle
