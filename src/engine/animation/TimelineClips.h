#pragma once

#include "engine/animation/AnimationClip.h"
#include "engine/animation/Timeline.h"
#include "engine/audio/AudioClip.h"

namespace engine {

// Activates the track's object while the clip lasts. The object must be inactive in its template.
class ActivateClip : public TimelineClip {
 public:
  std::unique_ptr<TimelineBehaviour> CreateBehaviour() const override;
};

// Plays an animation clip on the track's object.
class AnimateClip : public TimelineClip {
 public:
  Shared<AnimationClip> Clip;
  FIELDS(BASE(TimelineClip), Clip)

  std::unique_ptr<TimelineBehaviour> CreateBehaviour() const override;
};

// Plays a sound once through the audio source of the track's object.
class SoundClip : public TimelineClip {
 public:
  Shared<AudioClip> Sound;
  FIELDS(BASE(TimelineClip), Sound)

  std::unique_ptr<TimelineBehaviour> CreateBehaviour() const override;
};

}  // namespace engine
