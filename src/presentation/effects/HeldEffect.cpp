/*
 * Starts a looping effect on an object and hands it out together with its use number.
 */
#include "presentation/effects/HeldEffect.h"

namespace presentation {

battle::ShownEffect AttachLasting(const std::string& name, engine::Object& target,
                                  bool isAttachRotation) {
  const auto effect =
      ParticleEffectManager::GetParticleEffect(ParticleEffectType::SkillEffect, name, true);
  if (!effect) return {};
  // IsCheckVisible makes the effect hide with its target. ReturnWhenParentIsInactive ends it when
  // no target is left.
  effect->IsLoop = effect->IsCheckVisible = effect->ReturnWhenParentIsInactive = true;
  effect->IsAttachRotation = isAttachRotation;
  effect->AttachToBones(&target);
  effect->ClearParticle();
  return Hold(effect);
}

}  // namespace presentation
