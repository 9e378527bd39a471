#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/audio/AudioVoice.h"

namespace engine {

// The system's sound output. Its number of voices is limited.
class AudioDevice {
 public:
  // None if the system has no sound output.
  static std::unique_ptr<AudioDevice> Open();
  // Writes the sound to memory, as fast as Render is called.
  static std::unique_ptr<AudioDevice> OpenSilent();
  ~AudioDevice();
  AudioDevice(const AudioDevice&) = delete;

  // Makes this device current. Call it before using its voices.
  void Use();
  int VoiceCount() const { return int(m_Voices.size()); }
  // A voice that is silent, or else the quietest one that no sound uses any more.
  AudioVoice* FindVoice();
  // Lets stopped sounds die away further.
  void Fade(float passedSeconds);
  void SetPaused(bool isPaused);
  // The next frames of a silent device, in stereo with 44100 frames per second.
  std::vector<int16_t> Render(int frames);

 private:
  struct Handles;
  explicit AudioDevice(std::unique_ptr<Handles> handles);

  std::unique_ptr<Handles> m_Handles;
  std::vector<std::unique_ptr<AudioVoice>> m_Voices;
};

}  // namespace engine
