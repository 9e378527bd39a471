#pragma once

#include <string>

#include "engine/core/Worker.h"
#include "presentation/effects/ParticleEffect.h"

namespace presentation {

// Names the folder of an effect's template. Players can hide skill effects.
ENUM(ParticleEffectType, int32_t, SkillEffect, Effect);

// Hands out pooled effects by name and takes them back. A template is loaded at its first use from
// Prefab/FX/, or from Prefab/FXLow/ with low graphics where it has a plainer version there.
class ParticleEffectManager {
 public:
  static std::string GetPath(ParticleEffectType type);

  // None for an empty or unknown name, and for skill effects while the player hides them.
  static engine::Ref<ParticleEffect> GetParticleEffect(ParticleEffectType type,
                                                       const std::string& name, bool isLoop = false,
                                                       bool isActive = true);
  static engine::Ref<engine::Object> GetParticleEffectObject(ParticleEffectType type,
                                                             const std::string& name,
                                                             bool isActive = true);
  static void Return(engine::Ref<ParticleEffect> effect);
  static void Return(engine::Ref<engine::Object> effectObject);

  // Makes copies ahead, and hands out one if asked.
  static engine::Ref<engine::Object> Add(ParticleEffectType type, const std::string& name,
                                         int pooledAmount = 1, bool isGet = false);
  static engine::Task<engine::Ref<engine::Object>> AddAsync(ParticleEffectType type,
                                                            const std::string& name,
                                                            int pooledAmount = 1);
  // These destroy copies, those in use too.
  static void RemoveAllName(const std::string& name);
  static void RemoveAll();
};

}  // namespace presentation
