#pragma once

#include <vector>

#include "data/catalogue/AnimationType.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Fields.h"

namespace data {

struct AnimationSound {
  AnimationType AnimationType = {};
  engine::Shared<engine::AudioClip> AudioClip;
  bool IsLoop = false;
  FIELDS(AnimationType, AudioClip, IsLoop)
};

// The sounds of an actor's everyday movements. Attacks and skills bring their own.
class VornActorSoundObject : public engine::Asset {
 public:
  // Once loaded: one entry for each movement, with or without a sound, in their order.
  std::vector<AnimationSound> AnimationSoundList;
  FIELDS(AnimationSoundList)

  // None where the movement has no sound.
  const AnimationSound* GetAnimationSound(AnimationType animationType) const;
  engine::Shared<engine::AudioClip> GetAudioClip(AnimationType animationType) const;

  void OnLoaded() override;
};

}  // namespace data
