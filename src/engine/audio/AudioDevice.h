#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/audio/AudioVoice.h"

namespace engine {

// The system's sound output with its limited number of voices.
class AudioDevice {
 public:
  // None where the system has no sound.
  static std::unique_ptr<AudioDevice> Open();
  // Plays into memory, as fast as somebody asks for it.
  static std::unique_ptr<AudioDevice> OpenSilent();
  ~AudioDevice();
  AudioDevice(const AudioDevice&) = delete;

  // Before anything is done with its voices.
  void Use();
  int VoiceCount() const { return int(m_Voices.size()); }
  // One that plays nothing, or else one that nobody follows any more.
  AudioVoice* FindVoice();
  void SetPaused(bool isPaused);
  // The next frames of a silent device: stereo, 44100 a second.
  std::vector<int16_t> Render(int frames);

 private:
  struct Handles;
  explicit AudioDevice(std::unique_ptr<Handles> handles);

  std::unique_ptr<Handles> m_Handles;
  std::vector<std::unique_ptr<AudioVoice>> m_Voices;
};

}  // namespace engine
