#pragma once

#include <memory>
#include <vector>

#include "engine/audio/AudioSource.h"
#include "engine/math/Vector3.h"

namespace engine {

class AudioDevice;
class AudioListener;

// Advances the time of all playing sounds, and gives the device's voices to the most important
// ones.
class AudioPlayer {
 public:
  AudioPlayer();
  ~AudioPlayer();
  static AudioPlayer& Current();

  void Add(AudioSource& source) { m_Sources.push_back(&source); }
  void Remove(AudioSource& source) { std::erase(m_Sources, &source); }
  void Add(AudioListener& listener) { m_Listeners.push_back(&listener); }
  void Remove(AudioListener& listener) { std::erase(m_Listeners, &listener); }

  // Takes the voice from a sound. With playsOut, the voice finishes the samples that it already
  // has.
  void Release(AudioSource::Playing& playing, bool playsOut);
  void SetPaused(bool isPaused);
  // Without a device, sounds only take their time.
  void SetDevice(std::unique_ptr<AudioDevice> device);

 private:
  // A sound with its volume and direction in this frame.
  struct Heard {
    AudioSource* Source;
    AudioSource::Playing* Playing;
    float Gain;
    Vector3 Direction;  // from the listener, in the listener's coordinates
    float Importance;
  };

  void Advance();
  void Sound();
  // Adds the audible sounds of a source to m_Heard, and takes the voices of the others.
  void Listen(AudioSource& source);
  // The same sound several times in one instant is only loud, so the loudest one is heard alone.
  void RemoveDoubles();

  std::unique_ptr<AudioDevice> m_Device;
  std::vector<AudioSource*> m_Sources;
  std::vector<AudioListener*> m_Listeners;
  std::vector<Heard> m_Heard;  // reused in each frame
};

// The volume that remains at a distance, as a factor.
float DistanceGain(AudioRolloff rolloff, float minDistance, float maxDistance, float distance);

}  // namespace engine
