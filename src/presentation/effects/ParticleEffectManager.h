#pragma once

#include <string>

#include "engine/core/Worker.h"
#include "presentation/effects/ParticleEffect.h"

namespace presentation {

// The folder of an effect's template. Players can hide skill effects.
ENUM(ParticleEffectType, int32_t, SkillEffect, Effect);

// Provides pooled effects by name. A template is loaded on first use from Prefab/FX/. With low
// graphics, Prefab/FXLow/ is used if it has a simpler version.
class ParticleEffectManager {
 public:
  static std::string GetPath(ParticleEffectType type);

  // None for an empty or unknown name, and for skill effects that the player has hidden.
  static engine::Ref<ParticleEffect> GetParticleEffect(ParticleEffectType type,
                                                       const std::string& name, bool isLoop = false,
                                                       bool isActive = true);
  static engine::Ref<engine::Object> GetParticleEffectObject(ParticleEffectType type,
                                                             const std::string& name,
                                                             bool isActive = true);
  static void Return(engine::Ref<ParticleEffect> effect);
  static void Return(engine::Ref<engine::Object> effectObject);
  // Ends the effects that follow this object. Call it before the object returns to its pool, or
  // they will follow its next user.
  static void ReturnFollowers(const engine::Object& target);

  // Creates copies in advance, and returns one of them if asked.
  static engine::Ref<engine::Object> Add(ParticleEffectType type, const std::string& name,
                                         int pooledAmount = 1, bool isGet = false);
  static engine::Task<engine::Ref<engine::Object>> AddAsync(ParticleEffectType type,
                                                            const std::string& name,
                                                            int pooledAmount = 1);
  // These destroy copies, including those in use.
  static void RemoveAllName(const std::string& name);
  static void RemoveAll();
};

}  // namespace presentation
