#pragma once

#include <memory>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/math/Vector3.h"

namespace engine {

class AudioDevice;
class AudioListener;

// Lets the time of all playing sounds pass, and gives the most important ones a voice of the
// device.
class AudioPlayer {
 public:
  AudioPlayer();
  ~AudioPlayer();
  static AudioPlayer& Current();

  void Add(AudioSource& source) { m_Sources.push_back(&source); }
  void Remove(AudioSource& source) { std::erase(m_Sources, &source); }
  void Add(AudioListener& listener) { m_Listeners.push_back(&listener); }
  void Remove(AudioListener& listener) { std::erase(m_Listeners, &listener); }

  // Takes the voice of a sound that has ended, which may play out, or that is to stop.
  void Release(AudioSource::Playing& playing, bool playsOut);
  void SetPaused(bool isPaused);
  // None: what plays is only counted.
  void SetDevice(std::unique_ptr<AudioDevice> device);

 private:
  // A sound as it is heard in this frame.
  struct Heard {
    AudioSource* Source;
    AudioSource::Playing* Playing;
    float Gain;
    Vector3 Direction;  // from the listener, in its own axes
    float Importance;
  };

  void Advance();
  void Sound();
  // What is heard of a source goes to m_Heard, and what is not loses its voice.
  void Listen(AudioSource& source);

  std::unique_ptr<AudioDevice> m_Device;
  std::vector<AudioSource*> m_Sources;
  std::vector<AudioListener*> m_Listeners;
  std::vector<Heard> m_Heard;  // kept for its memory
};

// What is left of a sound at a distance.
float DistanceGain(AudioRolloff rolloff, float minDistance, float maxDistance, float distance);

}  // namespace engine
