#pragma once

#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/reflect/Fields.h"

namespace engine {

// Recordings of a sound that is heard often, such as a footstep:
//   <AudioVariations Clips="Sound/Step1,Sound/Step2,Sound/Step3"/>
// An audio source plays any of them. The asset itself has no samples and no length.
class AudioVariations : public AudioClip {
 public:
  std::vector<Shared<AudioClip>> Clips;
  FIELDS(Clips)

  // Never the same clip twice in a row. None if there are no clips.
  Shared<AudioClip> Pick();

 private:
  std::size_t m_Last = 0;
};

}  // namespace engine
