#pragma once

#include "engine/core/Object.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/sound/VornSoundObject.h"
#include "framework/sound/ZarnSoundSystem.h"

namespace framework {

ENUM(SoundType, int32_t, Background, Ambient, SoundEffect, VoiceChat, VoiceOver);

class VornSoundConfig : public ZarnSoundConfig {
 public:
  engine::Shared<engine::AudioMixer> mixer;
  FIELDS(BASE(ZarnSoundConfig), mixer)
};

// The game's sounds. There is one audio source for each kind, at the volume that the player has
// set. Silent on the battle server.
class VornSoundSystem : public ZarnSoundSystem {
 public:
  void Init(engine::Shared<ZarnBaseConfig> config) override;

  // Sets the sounds for PlayUniversalSound.
  void AddUniversalSoundObject(engine::Shared<VornSoundObject> sounds) { m_SoundObject = sounds; }
  // Music that is already playing continues without a restart.
  void PlayAudio(SoundType soundType, const engine::Shared<engine::AudioClip>& audioClip,
                 bool isLoop);
  void PlayAudio(SoundType soundType, UniversalSoundName soundName);
  // Plays in addition to the present sound of the source.
  void PlayOneShot(SoundType soundType, const engine::Shared<engine::AudioClip>& audioClip);
  void StopAudio(SoundType soundType);
  void PauseAudio(SoundType soundType);

  static std::string GetMixerGroupName(SoundType soundType);
  engine::Shared<engine::AudioMixerGroup> GetAudioMixerGroup(SoundType soundType) const;
  engine::Shared<engine::AudioMixerGroup> GetAudioMixerGroup(const std::string& groupName) const;
  // From 0 to 1.
  void SetVolumeFromSlider(const std::string& type, float value);

 private:
  engine::Routine ApplyStoredVolumes();
  engine::AudioSource* SourceOf(SoundType soundType) const;

  engine::OrderedMap<SoundType, engine::Ref<engine::AudioSource>> m_AudioSouceDict;
  engine::Shared<VornSoundObject> m_SoundObject;
};

}  // namespace framework
