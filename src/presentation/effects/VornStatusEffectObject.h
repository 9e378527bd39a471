#pragma once

#include <string>

#include "engine/audio/AudioClip.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Enum.h"

namespace presentation {

ENUM(StatusEffectObjectDurationType, int32_t, ByStatusEffectDuration, ByParticleDuration,
     ByDuration);

// The look and sound of one group of statuses, or of potions and food with one key.
class VornStatusEffectObject : public engine::Asset {
 public:
  engine::Shared<engine::Sprite> StatusIcon;
  std::string StatusParticleName;
  bool IsApplyActorColor = false;
  engine::Color StatusColor = engine::Color::White;
  bool IsAttachRotation = false;
  engine::Shared<engine::AudioClip> StatusSFX;
  bool IsLoop = false;  // whether the sound is repeated
  StatusEffectObjectDurationType DurationType = {};
  float Duration = 0;  // seconds, for ByDuration
  FIELDS(StatusIcon, StatusParticleName, IsApplyActorColor, StatusColor, IsAttachRotation,
         StatusSFX, IsLoop, DurationType, Duration)
};

}  // namespace presentation
