#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/audio/Samples.h"
#include "engine/content/Asset.h"

namespace engine {

// A recorded sound from a WAV or Ogg Vorbis file. Long music stays compressed, and is decoded while
// it plays.
class AudioClip : public Asset {
 public:
  AudioClip() = default;
  explicit AudioClip(Samples samples);
  // None if the file is invalid.
  static std::shared_ptr<AudioClip> FromWave(std::string_view bytes);
  static std::shared_ptr<AudioClip> FromVorbis(const std::string& bytes);

  // In seconds.
  float Length() const { return float(double(m_FrameCount) / m_Samples.Rate); }
  int Rate() const { return m_Samples.Rate; }
  int Channels() const { return m_Samples.Channels; }
  // Creates a reader for playing the clip once. The clip must outlive it.
  std::unique_ptr<SampleReader> Open() const;

 private:
  Samples m_Samples;  // has no values if the clip stays compressed
  std::string m_Packed;
  int64_t m_FrameCount = 0;
};

}  // namespace engine
