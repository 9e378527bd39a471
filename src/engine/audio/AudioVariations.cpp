/*
 * Picks a random clip for each playback by moving on from the last one picked.
 */
#include "engine/audio/AudioVariations.h"

#include "engine/core/Application.h"
#include "engine/math/Random.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(AudioVariations, "Engine.AudioVariations");

Shared<AudioClip> AudioVariations::Pick() {
  if (Clips.empty()) return nullptr;
  // A step shorter than the list cannot end on the same clip: with three clips, index 2 plus 2
  // wraps to 1.
  if (Clips.size() > 1) m_Last += std::size_t(Local<Random>().NextInt(1, int(Clips.size())));
  return Clips[m_Last %= Clips.size()];
}

}  // namespace engine
