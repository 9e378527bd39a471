#pragma once

#include <string>

#include "engine/audio/AudioClip.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Enum.h"

namespace presentation {

ENUM(StatusEffectObjectDurationType, int32_t, ByStatusEffectDuration, ByParticleDuration,
     ByDuration);

// How the statuses of one group look and sound, or the potions and food of one key.
class VornStatusEffectObject : public engine::Asset {
 public:
  engine::Shared<engine::Sprite> StatusIcon;
  std::string StatusParticleName;
  bool IsApplyActorColor = false;
  engine::Color StatusColor = engine::Color::White;
  bool IsAttachRotation = false;
  engine::Shared<engine::AudioClip> StatusSFX;
  bool IsLoop = false;  // Whether the sound loops.
  StatusEffectObjectDurationType DurationType = {};
  float Duration = 0;  // seconds, for ByDuration
  FIELDS(StatusIcon, StatusParticleName, IsApplyActorColor, StatusColor, IsAttachRotation,
         StatusSFX, IsLoop, DurationType, Duration)
};

}  // namespace presentation
