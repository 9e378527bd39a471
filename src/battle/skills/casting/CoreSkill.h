#pragma once

#include "battle/skills/casting/SkillCast.h"
#include "battle/skills/casting/SkillVisuals.h"
#include "framework/core/ZarnSingleton.h"

namespace battle {

// Performs skills: the cast time, the caster's movement, the release with its hits or projectiles,
// and the skills chained after it. Server and clients run the same steps, but the combat rules act
// only on the side that applies them. The routines of casts belong to this component and not to the
// caster, so they must check the caster after each wait.
class CoreSkill : public framework::ZarnSingleton<CoreSkill> {
 public:
  // Runs until the first wait before it returns. The target may be null.
  void UseSkill(VornActorBase& caster, VornActorBase* target, const SkillRows& rows,
                const engine::Vector3& direction, int32_t seed);
  void StopCasting(VornActorBase& caster);

  // These show something on a client, and do nothing on the battle server.
  static void ReserveEffects(int32_t amount);
  // Most charged skills hold the caster in place. The caster turns to the direction of the aim.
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
  // With a recheck radius, a single target is hit only if it is still that close to the caster.
  engine::Routine Cast(SkillCast cast, float recheckSingleRadius);
  void DoContinueSkill(const SkillCast& cast, int32_t skillId, int32_t skillLevel);
  void DoContinueSkillFromEffect(const SkillCast& cast);
};

}  // namespace battle
