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

// The sounds of an actor's common movements. Attacks and skills have their own.
class VornActorSoundObject : public engine::Asset {
 public:
  // After loading, there is one entry for each animation type, in order, even if it has no sound.
  std::vector<AnimationSound> AnimationSoundList;
  FIELDS(AnimationSoundList)

  // None if the movement has no sound.
  const AnimationSound* GetAnimationSound(AnimationType animationType) const;
  engine::Shared<engine::AudioClip> GetAudioClip(AnimationType animationType) const;

  void OnLoaded() override;
};

}  // namespace data
