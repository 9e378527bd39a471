#pragma once

#include <string>

#include "engine/reflect/Fields.h"
#include "framework/core/ZarnSingleton.h"
#include "framework/sound/VornSoundSystem.h"

namespace framework {

class SoundEffect;

// What the game calls to be heard. Nothing sounds on the battle server.
class SoundManager : public ZarnSingleton<SoundManager> {
 public:
  // How sounds fade that come from a place; a scene may set its own.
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
  // How loud sounds from a place are, beside the level of their mixer group.
  static constexpr float SfxVolume = 1;
  static engine::Ref<VornSoundSystem> SoundSystem();
  static engine::Shared<engine::AudioMixerGroup> GetAudioMixerGroup(SoundType soundType);

  static void PlayAudio(SoundType soundType, UniversalSoundName soundName);
  static void PlayAudio(SoundType soundType, const engine::Shared<engine::AudioClip>& audioClip,
                        bool isLoop);
  static void PlayOneShot(SoundType soundType, const engine::Shared<engine::AudioClip>& audioClip);
  // From a place in the world.
  static void PlayOneShot(const engine::Shared<engine::AudioClip>& audioClip,
                          const engine::Vector3& position);
  static void StopAudio(SoundType soundType);

  // A pooled player for sounds from a place; its template is loaded when it is first asked for.
  static engine::Ref<SoundEffect> Get(const std::string& name);
  static void Return(engine::Ref<SoundEffect> soundEffect);

  void OnCreate() override;
};

// Plays one sound from where it is put, and goes back to its pool when that is over.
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

// Gives a control its sound, while it can be used.
class PlaySoundWhenClick : public engine::Component {
 public:
  UniversalSoundName m_SoundName = UniversalSoundName::InteractInterface;
  FIELDS(m_SoundName)

  void OnPointerClick(engine::PointerEvent&) override;
};

}  // namespace framework
