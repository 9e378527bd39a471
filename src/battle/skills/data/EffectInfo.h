#pragma once

#include <string>

#include "engine/audio/AudioClip.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace battle {

ENUM(Pivot, int32_t, Caster, Target, StartPosition, TargetPosition);
ENUM(AttachType, int32_t, None, Bone, Transfrom);
ENUM(ParticleReturnType, int32_t, AfterMainDuration, AfterCastTime, AfterDuration,
     AfterSkillDuration, NotReturn);

// One particle effect of a skill, with its sound.
struct EffectInfo {
  int32_t EffectId = 0;
  std::string EffectName;  // empty: only a sound
  AttachType Attach = AttachType::None;
  bool IsAddSelfOnly = false;  // the main effect appears on the caster instead of on each target
  bool IsAttachRotation = false;
  engine::Shared<engine::AudioClip> Sfx;
  battle::ParticleReturnType ParticleReturnType = battle::ParticleReturnType::AfterMainDuration;
  float Duration = 1;         // seconds, for AfterDuration
  float BaseReleaseTime = 0;  // seconds until it starts, at animation speed 1
  float ReleaseTime = 0;
  battle::Pivot Pivot = battle::Pivot::Caster;
  FIELDS(EffectId, EffectName, Attach, IsAddSelfOnly, IsAttachRotation, Sfx, ParticleReturnType,
         Duration, BaseReleaseTime, ReleaseTime, Pivot)

  void UpdateReleaseTime(float animSpeed);
};

}  // namespace battle
