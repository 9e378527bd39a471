/*
 * Starts each effect of a list on an actor, with its speed, attachment and sound. The effects
 * return to their pool by themselves, so nothing is tracked here.
 */
#include "presentation/effects/VornParticleObject.h"

#include "battle/actors/VornActorBase.h"
#include "engine/reflect/Describe.h"
#include "presentation/effects/ParticleEffectManager.h"

namespace presentation {

REGISTER_RECORD(ParticleInfo);
REGISTER_CLASS(VornParticleObject, "Zarn.Vorn.Effect.VornParticleObject");

void VornParticleObject::SpawnParticle(battle::VornActorBase& actor) const {
  for (const ParticleInfo& info : ParticleInfoList) {
    const auto effect =
        ParticleEffectManager::GetParticleEffect(ParticleEffectType::SkillEffect, info.Name);
    // An effect that is hidden or unknown is skipped together with its sound.
    if (!effect) continue;
    effect->IsAttachRotation = info.IsAttachRotation;
    const float attackSpeed = info.IsNormalAttack ? actor.AC->GetFloat("attackspeed") : 1;
    const float speed = attackSpeed * actor.AC->GetFloat("speedMultiplier");
    // An attack speed of 1.5 and a multiplier of 2 give speed 3. Zero or less, as when the
    // animator is halted, becomes 1 so that the particles still move.
    effect->SetSpeed(speed > 0 ? speed : 1);
    if (info.IsAttachBone) {
      effect->AttachToBones(&actor.GetObject());
    } else {
      effect->Attach(&actor.GetObject());
    }
    actor.AC->PlayOneShot(info.Sfx);
  }
}

}  // namespace presentation
