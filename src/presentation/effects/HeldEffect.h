#pragma once

#include "battle/skills/casting/SkillVisuals.h"
#include "presentation/effects/ParticleEffectManager.h"

// For whoever keeps an effect that may go back to the pool by itself.
namespace presentation {

inline battle::ShownEffect Hold(const engine::Ref<ParticleEffect>& effect) {
  return effect ? battle::ShownEffect{effect, effect->Use()} : battle::ShownEffect();
}

// Null once that showing has ended.
inline ParticleEffect* StillShown(const battle::ShownEffect& shown) {
  auto* effect = static_cast<ParticleEffect*>(shown.Effect.Get());
  return effect && effect->Use() == shown.Use ? effect : nullptr;
}

inline void EndShowing(const battle::ShownEffect& shown) {
  if (ParticleEffect* effect = StillShown(shown)) effect->Return();
}

// A skill effect that stays on an object until it is ended or the object goes, and hides with it.
battle::ShownEffect AttachLasting(const std::string& name, engine::Object& target,
                                  bool isAttachRotation);

}  // namespace presentation
