#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/math/Vector3.h"

namespace engine {

// One of the device's voices: plays a clip, which it is fed a little ahead of time.
class AudioVoice {
 public:
  // Takes over a source of the device.
  explicit AudioVoice(uint32_t source);
  ~AudioVoice();
  AudioVoice(const AudioVoice&) = delete;

  // What cannot be changed while it plays.
  struct Manner {
    bool IsLooping = false;
    bool IsPlaced = false;  // both channels become one that has a direction

    bool operator==(const Manner&) const = default;
  };
  void Play(Shared<AudioClip> clip, double position, Manner manner);
  const Manner& GetManner() const { return m_Manner; }
  // Each frame while somebody follows it. The direction is in the listener's axes.
  void Update(float gain, float pitch, const Vector3& direction);
  void Stop();
  // Plays what it already has and then falls silent by itself.
  void Leave() { m_IsFollowed = false; }

  bool IsFollowed() const { return m_IsFollowed; }
  bool IsSilent() const;

 private:
  void Feed();
  // Fills a buffer with the next frames; false at the end of the clip.
  bool FillNext(uint32_t buffer);

  uint32_t m_Source;
  std::vector<uint32_t> m_Free;  // buffers that hold nothing to play
  Shared<AudioClip> m_Clip;
  std::unique_ptr<SampleReader> m_Reader;
  Manner m_Manner;
  bool m_IsFollowed = false;
};

}  // namespace engine
