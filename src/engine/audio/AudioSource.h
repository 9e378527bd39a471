#pragma once

#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Component.h"
#include "engine/reflect/Enum.h"

namespace engine {

class AudioVoice;

// How sounds fade with the distance d: logarithmic as MinDistance / d, linear down to nothing at
// MaxDistance.
ENUM(AudioRolloff, uint8_t, Logarithmic, Linear);

// Plays sounds from where its object is. Whatever is heard of it, playing takes its time and ends:
// without a loudspeaker, far away or beyond the number of sounds that the device can play.
class AudioSource : public Component {
 public:
  float Volume = 1;
  float Pitch = 1;
  bool Loop = false;
  // Each time the object becomes active.
  bool PlayOnStart = true;
  // 0: equally loud everywhere; 1: from the object's place.
  float SpatialBlend = 0;
  AudioRolloff Rolloff = AudioRolloff::Logarithmic;
  float MinDistance = 1;
  float MaxDistance = 500;
  Shared<AudioMixerGroup> Output;

  const Shared<AudioClip>& Clip() const { return m_Clip; }
  // Ends the old clip and does not start the new one.
  void SetClip(Shared<AudioClip> clip);

  // From the beginning, or on from where it was paused. An inactive source stays silent.
  void Play();
  // Besides everything else that this source plays.
  void PlayOneShot(const Shared<AudioClip>& clip, float volume = 1);
  // One-shots too, as Pause and Resume do.
  void Stop();
  void Pause();
  void Resume();
  bool IsPlaying() const;
  // Of the clip, in seconds; 0 when it neither plays nor is paused.
  float Position() const;
  void SetPosition(float seconds);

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
    AudioVoice* Voice = nullptr;  // none while nobody hears it
  };

  void Start(Playing playing);
  Playing* FindClip();
  const Playing* FindClip() const { return const_cast<AudioSource*>(this)->FindClip(); }
  template <class Condition>
  void End(Condition condition, bool playsOut = false);
  // Ends what is over.
  void Advance(double seconds);

  Shared<AudioClip> m_Clip;
  std::vector<Playing> m_Playing;
  bool m_IsListed = false;  // with the player
};

}  // namespace engine
