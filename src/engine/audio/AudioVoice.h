#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/math/Vector3.h"

namespace engine {

// One voice of the device. It plays a clip, whose samples are passed to it a little in advance.
class AudioVoice {
 public:
  // Takes ownership of a source of the device.
  explicit AudioVoice(uint32_t source);
  ~AudioVoice();
  AudioVoice(const AudioVoice&) = delete;

  // Settings that cannot change while the voice plays.
  struct Manner {
    bool IsLooping = false;
    bool IsPlaced = false;  // has a direction, so both channels are mixed into one

    bool operator==(const Manner&) const = default;
  };
  void Play(Shared<AudioClip> clip, double position, Manner manner);
  const Manner& GetManner() const { return m_Manner; }
  // Call it in each frame while a sound uses this voice. The direction is in the listener's
  // coordinates.
  void Update(float gain, float pitch, const Vector3& direction);
  void Stop();
  // Plays the samples that it already has, and then stops by itself.
  void Leave() { m_IsFollowed = false; }

  // Dies away instead of ending with a click: music within a second, and other sounds at once.
  void FadeOut();
  // Call it in each frame, for the voices that die away.
  void Fade(float passedSeconds);

  bool IsFollowed() const { return m_IsFollowed; }
  float Gain() const { return m_Gain; }
  bool IsSilent() const;

 private:
  void Feed();
  // Fills a buffer with the next frames; false at the end of the clip.
  bool FillNext(uint32_t buffer);

  uint32_t m_Source;
  std::vector<uint32_t> m_Free;  // unused buffers
  Shared<AudioClip> m_Clip;
  std::unique_ptr<SampleReader> m_Reader;
  Manner m_Manner;
  bool m_IsFollowed = false;
  float m_Gain = 0;
  float m_Loss = 0;  // of gain in a second, while the voice dies away
};

}  // namespace engine
