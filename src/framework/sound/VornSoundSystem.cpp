/*
 * Plays the game's sounds through one fixed audio source for each SoundType, and maps each type to
 * a mixer group. Init makes the sources and fills m_AudioSouceDict, which the play, stop and pause
 * methods read through SourceOf, so before Init they do nothing. Volumes take another path: slider
 * values become decibels here, and the base class stores them by group name and writes them to the
 * mixer.
 */
#include "framework/sound/VornSoundSystem.h"

#include <algorithm>
#include <cmath>

#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace framework {

using engine::AudioClip;
using engine::AudioMixerGroup;
using engine::AudioSource;
using engine::Shared;

REGISTER_CLASS(VornSoundConfig, "Zarn.Vorn.Sound.VornSoundConfig");
REGISTER_CLASS(VornSoundSystem, "Zarn.Vorn.Sound.VornSoundSystem");

void VornSoundSystem::Init(Shared<ZarnBaseConfig> config) {
  // The mixer must be set before the base Init, which reads the groups from it and returns early
  // without one; SetVolume and SetMute would then find no group.
  if (const Shared<VornSoundConfig> own = config.As<VornSoundConfig>()) m_FrameMixer = own->mixer;
  ZarnSoundSystem::Init(config);
  // The default listener is not needed, because the game's camera has one.
  m_ListenerObject->Destroy();
  // PlaySoundClip of the base class checks m_Listener, so it gives no channel here.
  m_Listener = nullptr;
  for (const auto& [name, value] : EnumTableOf(SoundType()).Members()) {
    const SoundType type = SoundType(value);
    auto source = engine::Object::Create(name, m_SystemObject)->AddComponent<AudioSource>();
    source->PlayOnStart = source->Loop =
        type == SoundType::Background || type == SoundType::Ambient;
    source->Output = GetAudioMixerGroup(type);
    m_AudioSouceDict.Set(type, source);
  }
  StartRoutine(ApplyStoredVolumes());
}

// A group that is off still gets its volume first: SetVolume stores it, SetMute then writes
// Silence, and a later unmute brings the stored level back. VoiceOver is not in the list, so its
// level is left alone here.
engine::Routine VornSoundSystem::ApplyStoredVolumes() {
  co_await engine::EndOfFrame();
  const VornSettingLocalCache* settings = Settings();
  if (settings == nullptr) co_return;
  const auto& data = settings->Data;
  const std::tuple<const char*, float, bool> groups[] = {
      {"Bgm", data.BgmVolume, data.BgmTurnOn},
      {"Sfx", data.SfxVolume, data.SfxTurnOn},
      {"Voice", data.VoiceChatVolume, data.VoiceChatTurnOn}};
  for (const auto& [name, volume, isOn] : groups) {
    SetVolumeFromSlider(name, volume);
    SetMute(name, !isOn);
  }
}

AudioSource* VornSoundSystem::SourceOf(SoundType soundType) const {
  const engine::Ref<AudioSource>* source = m_AudioSouceDict.Find(soundType);
  return source ? source->Get() : nullptr;
}

void VornSoundSystem::PlayAudio(SoundType soundType, const Shared<AudioClip>& audioClip,
                                bool isLoop) {
  AudioSource* source = SourceOf(soundType);
  if (!audioClip || source == nullptr || IsServer()) return;
  // Set before the checks below, so a clip that goes on playing still takes the new loop setting.
  source->Loop = isLoop;
  if (source->Clip() != audioClip) {
    source->SetClip(audioClip);
  } else if (source->IsPlaying()) {
    return;
  }
  source->Play();
}

void VornSoundSystem::PlayAudio(SoundType soundType, UniversalSoundName soundName) {
  AudioSource* source = SourceOf(soundType);
  if (!m_SoundObject || source == nullptr || IsServer()) return;
  const UniversalSound* sound = m_SoundObject->GetUniversalSound(soundName);
  if (sound == nullptr) return;
  source->SetClip(sound->AudioClip);
  if (sound->IsLoop) {
    source->Loop = true;
    source->Play();
  } else {
    source->PlayOneShot(sound->AudioClip);
  }
}

void VornSoundSystem::PlayOneShot(SoundType soundType, const Shared<AudioClip>& audioClip) {
  AudioSource* source = SourceOf(soundType);
  if (audioClip && source != nullptr && !IsServer()) source->PlayOneShot(audioClip);
}

void VornSoundSystem::StopAudio(SoundType soundType) {
  AudioSource* source = SourceOf(soundType);
  if (source == nullptr) return;
  source->Stop();
  source->SetClip(nullptr);
}

void VornSoundSystem::PauseAudio(SoundType soundType) {
  if (AudioSource* source = SourceOf(soundType)) source->Pause();
}

std::string VornSoundSystem::GetMixerGroupName(SoundType soundType) {
  switch (soundType) {
    // Both types share one group, so the Bgm volume and mute act on both.
    case SoundType::Background:
    case SoundType::Ambient:
      return "Bgm";
    case SoundType::SoundEffect:
      return "Sfx";
    case SoundType::VoiceChat:
      return "Voice";
    case SoundType::VoiceOver:
      return "VoiceOver";
  }
  return "";
}

Shared<AudioMixerGroup> VornSoundSystem::GetAudioMixerGroup(SoundType soundType) const {
  return GetAudioMixerGroup(GetMixerGroupName(soundType));
}

Shared<AudioMixerGroup> VornSoundSystem::GetAudioMixerGroup(const std::string& groupName) const {
  if (!m_FrameMixer || groupName.empty()) return nullptr;
  for (const Shared<AudioMixerGroup>& group : m_FrameMixer->FindGroups("Master")) {
    // The search also gives the groups below the master, so the exact name decides.
    if (group->Name() == groupName) return group;
  }
  return nullptr;
}

void VornSoundSystem::SetVolumeFromSlider(const std::string& type, float value) {
  // This is the natural logarithm, so the volume falls faster than on a true decibel scale.
  const float decibels = value > 0 ? 20 * std::log(value) : Silence;
  // For example, 0.5 gives about -13.9, 0.1 about -46, and from about 0.018 down the result stays
  // at Silence, -80. Zero skips the logarithm, which would be minus infinity; values above 1 end
  // at 0.
  SetVolume(type, std::clamp(decibels, Silence, 0.0f));
}

}  // namespace framework
