#pragma once

#include "battle/skills/casting/SkillVisuals.h"
#include "presentation/effects/ParticleEffectManager.h"

// Helpers for code that keeps a reference to an effect, which may return to its pool by itself.
namespace presentation {

inline battle::ShownEffect Hold(const engine::Ref<ParticleEffect>& effect) {
  return effect ? battle::ShownEffect{effect, effect->Use()} : battle::ShownEffect();
}

// Null if this use of the effect has ended.
inline ParticleEffect* StillShown(const battle::ShownEffect& shown) {
  auto* effect = static_cast<ParticleEffect*>(shown.Effect.Get());
  return effect && effect->Use() == shown.Use ? effect : nullptr;
}

inline void EndShowing(const battle::ShownEffect& shown) {
  if (ParticleEffect* effect = StillShown(shown)) effect->Return();
}

// Attaches a skill effect to an object until it is ended or the object is destroyed. It is hidden
// together with the object.
battle::ShownEffect AttachLasting(const std::string& name, engine::Object& target,
                                  bool isAttachRotation);

}  // namespace presentation
