#pragma once

#include <string>

#include "engine/reflect/Fields.h"
#include "framework/core/ZarnSingleton.h"
#include "framework/sound/VornSoundSystem.h"

namespace framework {

class SoundEffect;

// Plays the game's sounds. It does nothing on the battle server.
class SoundManager : public ZarnSingleton<SoundManager> {
 public:
  // How the volume of sounds with a position decreases with the distance. A scene can set its own
  // values.
  struct Distances {
    engine::AudioRolloff Rolloff = engine::AudioRolloff::Logarithmic;
    int32_t Min = 1;
    int32_t Max = 150;
  };
  engine::AudioRolloff SetAudioRolloffMode = engine::AudioRolloff::Logarithmic;
  int32_t SetMinDistance = 1;
  int32_t SetMaxDistance = 150;
  FIELDS(SetAudioRolloffMode, SetMinDistance, SetMaxDistance)

  static Distances& Fading() { return engine::Local<Distances>(); }
  // The volume of sounds with a position, in addition to the level of their mixer group.
  static constexpr float SfxVolume = 1;
  static engine::Ref<VornSoundSystem> SoundSystem();
  static engine::Shared<engine::AudioMixerGroup> GetAudioMixerGroup(SoundType soundType);

  static void PlayAudio(SoundType soundType, UniversalSoundName soundName);
  static void PlayAudio(SoundType soundType, const engine::Shared<engine::AudioClip>& audioClip,
                        bool isLoop);
  static void PlayOneShot(SoundType soundType, const engine::Shared<engine::AudioClip>& audioClip);
  // Plays the sound at a position in the world.
  static void PlayOneShot(const engine::Shared<engine::AudioClip>& audioClip,
                          const engine::Vector3& position);
  static void StopAudio(SoundType soundType);

  // A pooled player for sounds with a position. Its template is loaded on first use.
  static engine::Ref<SoundEffect> Get(const std::string& name);
  static void Return(engine::Ref<SoundEffect> soundEffect);

  void OnCreate() override;
};

// Plays one sound at its position, and then returns to its pool.
class SoundEffect : public engine::Component {
 public:
  void SetSound(engine::Shared<engine::AudioClip> clip, const engine::Vector3& position);
  void PlayOneShot(engine::Shared<engine::AudioClip> clip, const engine::Vector3& position);
  void Return() { StartRoutine(ReturnSelf()); }

  void OnCreate() override;

 private:
  engine::Routine ReturnSelf();

  engine::Shared<engine::AudioClip> m_AudioClip;
  engine::Ref<engine::AudioSource> m_AudioSource;
};

// Plays a sound when the control on the same object is used.
class PlaySoundWhenClick : public engine::Component {
 public:
  UniversalSoundName m_SoundName = UniversalSoundName::InteractInterface;
  FIELDS(m_SoundName)

  void OnPointerClick(engine::PointerEvent&) override;
};

}  // namespace framework
