#pragma once

#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Component.h"
#include "engine/reflect/Enum.h"

namespace engine {

class AudioVoice;

// How the volume decreases with the distance d. Logarithmic: MinDistance / d. Linear: down to 0 at
// MaxDistance.
ENUM(AudioRolloff, uint8_t, Logarithmic, Linear);

// Plays sounds at the position of its object. Playing always takes its time and ends, even if
// nobody hears it, because there is no sound device, the listener is far away, or too many sounds
// are playing.
class AudioSource : public Component {
 public:
  float Volume = 1;
  float Pitch = 1;
  bool Loop = false;
  // Whenever the object becomes active.
  bool PlayOnStart = true;
  // 0: equally loud everywhere. 1: depends on the object's position.
  float SpatialBlend = 0;
  AudioRolloff Rolloff = AudioRolloff::Logarithmic;
  float MinDistance = 1;
  float MaxDistance = 500;
  Shared<AudioMixerGroup> Output;

  const Shared<AudioClip>& Clip() const { return m_Clip; }
  // Stops the old clip. The new one does not start by itself.
  void SetClip(Shared<AudioClip> clip);

  // Plays from the start or, after Pause, from there. An inactive source stays silent.
  void Play();
  // Plays a clip in addition to everything else on this source.
  void PlayOneShot(const Shared<AudioClip>& clip, float volume = 1);
  // Stop, Pause and Resume also affect one-shots.
  void Stop();
  void Pause();
  void Resume();
  bool IsPlaying() const;
  // Seconds within the clip. 0 if it is neither playing nor paused.
  float Position() const;

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(AS("Clip", m_Clip), Output, Volume, Pitch, Loop, PlayOnStart, SpatialBlend, Rolloff,
         MinDistance, MaxDistance)
  OPERATIONS(&AudioSource::Play, &AudioSource::Stop, &AudioSource::Pause, &AudioSource::Resume)

 private:
  friend class AudioPlayer;

  struct Playing {
    Shared<AudioClip> Clip;
    bool IsOneShot = false;
    float Volume = 1;
    double Position = 0;
    bool IsPaused = false;
    AudioVoice* Voice = nullptr;  // none while the sound is inaudible
  };

  void Start(Playing playing);
  Playing* FindClip();
  const Playing* FindClip() const { return const_cast<AudioSource*>(this)->FindClip(); }
  template <class Condition>
  void End(Condition condition, bool playsOut = false);
  // Advances the time and removes sounds that have ended.
  void Advance(double seconds);

  Shared<AudioClip> m_Clip;
  std::vector<Playing> m_Playing;
  bool m_IsListed = false;  // registered with the player
};

}  // namespace engine
