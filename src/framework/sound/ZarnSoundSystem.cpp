/*
 * Keeps a level and a mute state for each mixer group and lends audio sources, called channels, to
 * play sounds in a group. Init needs m_FrameMixer to be set by then, and fills m_GroupDict, on
 * which the other methods rely. A channel goes from None to Ready in GetChannel, to Enable when
 * PlaySoundClip or PlaySoundInner starts it, and back to None through Clear, which OnUpdate calls
 * at the end of a clip that does not loop. Levels go through Write to the mixers in m_MixerDict.
 */
#include "framework/sound/ZarnSoundSystem.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"

namespace framework {

using engine::Object;
using engine::Shared;

REGISTER_CLASS(ZarnSoundConfig, "Zarn.Core.Sound.ZarnSoundConfig");
REGISTER_CLASS(ZarnSoundSystem, "Zarn.Core.Sound.ZarnSoundSystem");

// Makes the channel free again, as GetChannel looks for State None. The callbacks are dropped
// without a call, so a sound that is stopped or replaced does not run its CallBack_PlayEnd.
void ZarnSoundChannel::Clear() {
  if (AudioSource) {
    AudioSource->Stop();
    AudioSource->SetClip(nullptr);
    AudioSource->Loop = false;
  }
  State = ChannelState::None;
  CallBack_Loaded = CallBack_PlayEnd = nullptr;
  Source.reset();
  TimeStamp = 0;
  TimeCheck = 0;
}

void ZarnSoundChannel::Play() {
  if (AudioSource && AudioSource->Clip()) AudioSource->Play();
}
void ZarnSoundChannel::Pause() {
  if (AudioSource && AudioSource->Clip()) AudioSource->Pause();
}
void ZarnSoundChannel::Stop() {
  if (AudioSource && AudioSource->Clip()) AudioSource->Stop();
}

void ZarnSoundSystem::Init(Shared<ZarnBaseConfig> config) {
  m_SystemName = "SoundSystem";
  m_Config = config.As<ZarnSoundConfig>();
  m_SystemObject = Object::Create("ZarnSoundSystem", &GetObject());
  m_ListenerObject = Object::Create("omSoundListener", m_SystemObject);
  if (!m_FrameMixer) return;
  m_MixerDict.Set(ZarnMixer::System, m_FrameMixer);
  m_FrameMixer->SetLevel("volMaster", m_MasterVolume);
  const auto groups = m_FrameMixer->FindGroups("Master");
  for (std::size_t i = 1; i < groups.size(); ++i) {  // the first is the master itself
    SoundGroup group;
    group.Key = engine::Format("vol{0}", groups[i]->Name());
    // A group whose level parameter the mixer does not know, such as volSfx for Sfx, stays Unkown,
    // and SetVolume, SetMute and GetChannel then ignore it.
    if (const std::optional<float> level = m_FrameMixer->Level(group.Key)) {
      group.Volume = *level;
      group.State = ZarnMixerState::Enable;
    }
    m_GroupDict.Set(groups[i]->Name(), std::move(group));
  }
  m_Listener = m_ListenerObject->AddComponent<engine::AudioListener>();
  m_IsInit = bool(m_Listener);
}

void ZarnSoundSystem::Shutdown() {
  m_IsInit = false;
  m_MixerDict.Clear();
  // This deletes the channels, so pointers from GetChannel or PlaySoundClip are no longer valid.
  m_GroupDict.Clear();
  m_Listener = nullptr;
  if (m_SystemObject) m_SystemObject->Destroy();
}

void ZarnSoundSystem::OnUpdate() {
  for (auto& [name, group] : m_GroupDict) {
    // The loop uses indexes because an end callback may play another sound, which adds a channel.
    for (std::size_t i = 0; i < group.Channels.size(); ++i) {
      // The reference survives a growing list, because the list holds pointers to the channels.
      ZarnSoundChannel& channel = *group.Channels[i];
      if (channel.State != ChannelState::Enable || !channel.AudioSource) continue;
      const Shared<engine::AudioClip>& clip = channel.AudioSource->Clip();
      // A looping sound has no end here; it plays until its channel is cleared.
      if (!clip || channel.AudioSource->Loop) continue;
      channel.TimeCheck += engine::Time::Delta();
      // The time must exceed the length: with a clip of 2 s and frames of 0.5 s, the fifth frame
      // ends it at 2.5.
      if (clip->Length() >= channel.TimeCheck) continue;
      // Runs before Clear, which would drop the callback. The channel is still Enable meanwhile,
      // so GetChannel does not count it as free.
      channel.CallBack_PlayEnd(channel);
      channel.Clear();
    }
  }
}

void ZarnSoundSystem::SetLevelMixer(Shared<engine::AudioMixer> levelMixer) {
  m_MixerDict.Add(ZarnMixer::Level, std::move(levelMixer));
}

void ZarnSoundSystem::Write(const SoundGroup& group, float decibels) {
  for (const auto& [kind, mixer] : m_MixerDict) {
    if (mixer) mixer->SetLevel(group.Key, decibels);
  }
}

void ZarnSoundSystem::SetVolume(const std::string& type, float volume) {
  SoundGroup* group = m_GroupDict.Find(type);
  if (group == nullptr || group->State == ZarnMixerState::Unkown) return;
  group->Volume = volume;
  if (group->State == ZarnMixerState::Enable) Write(*group, volume);
}

// Muting leaves Volume alone. After a volume of -20, muting writes -80, a new volume of -10 is
// only stored, and unmuting writes -10.
void ZarnSoundSystem::SetMute(const std::string& type, bool enable) {
  SoundGroup* group = m_GroupDict.Find(type);
  if (group == nullptr || group->State == ZarnMixerState::Unkown) return;
  group->State = enable ? ZarnMixerState::Mute : ZarnMixerState::Enable;
  Write(*group, enable ? Silence : group->Volume);
}

int ZarnSoundSystem::GetChannelCount() const {
  int count = 0;
  for (const auto& [name, group] : m_GroupDict) count += int(group.Channels.size());
  return count;
}

ZarnSoundChannel* ZarnSoundSystem::GetChannel(const std::string& type) {
  SoundGroup* group = m_GroupDict.Find(type);
  if (group == nullptr || group->State == ZarnMixerState::Unkown) return nullptr;
  ZarnSoundChannel* taken = nullptr;
  for (const auto& channel : group->Channels) {
    if (channel->State == ChannelState::None) {
      taken = channel.get();
      break;
    }
  }
  // The limit counts the channels of all groups, so busy groups can keep another from getting a
  // new one.
  if (taken == nullptr && GetChannelCount() < m_SupportLimit) taken = CreateChannel(type);
  if (taken == nullptr) {
    for (const auto& channel : group->Channels) {
      if (!channel->Source) continue;
      // Of the channels with a Source, the one taken first gives way: with TimeStamps 5 and 3, the
      // second. PlaySoundClip sets no Source, so its channels are passed over.
      if (taken == nullptr || channel->TimeStamp < taken->TimeStamp) taken = channel.get();
    }
  }
  if (taken == nullptr) return nullptr;
  taken->Clear();
  // Ready reserves the channel: another GetChannel call does not find it free, and OnUpdate does
  // not count its time yet.
  taken->State = ChannelState::Ready;
  taken->TimeStamp = engine::Time::UnscaledNow();
  return taken;
}

ZarnSoundChannel* ZarnSoundSystem::CreateChannel(const std::string& type) {
  SoundGroup* group = m_GroupDict.Find(type);
  if (group == nullptr || group->State == ZarnMixerState::Unkown) return nullptr;
  ZarnSoundChannel& channel = *group->Channels.emplace_back(std::make_unique<ZarnSoundChannel>());
  channel.AudioObject = Object::Create(
      engine::Format("SoundChannel{0}_{1}", type, group->Channels.size()), m_SystemObject);
  channel.AudioSource = channel.AudioObject->AddComponent<engine::AudioSource>();
  for (const auto& output : m_FrameMixer->FindGroups(type)) {
    if (output->Name() == type) channel.AudioSource->Output = output;
  }
  channel.Clear();
  return &channel;
}

ZarnSoundChannel* ZarnSoundSystem::PlaySoundClip(const std::string& type,
                                                 Shared<engine::AudioClip> clip, bool isLoop,
                                                 ZarnSoundChannel::Callback eventPlayEnd) {
  if (!m_Listener || (m_Config && !m_Config->UseSound)) return nullptr;
  ZarnSoundChannel* channel = GetChannel(type);
  if (channel == nullptr) return nullptr;
  channel->AudioSource->SetClip(std::move(clip));
  channel->AudioSource->Loop = isLoop;
  channel->CallBack_PlayEnd = std::move(eventPlayEnd);
  channel->State = ChannelState::Enable;
  channel->Play();
  return channel;
}

void ZarnSoundSystem::PlaySoundInner(ZarnSoundChannel& channel) {
  // Needs the Source and the clip filled in after GetChannel, which clears both.
  if (!channel.Source || !channel.AudioSource->Clip()) return;
  channel.CallBack_Loaded(channel);
  if (!channel.Source) return;  // The callback has cancelled the sound.
  channel.AudioSource->Loop = channel.Source->Loop;
  channel.AudioSource->Volume = channel.Source->Volume;
  channel.State = ChannelState::Enable;
  channel.Play();
}

void ZarnSoundSystem::StopSound(ZarnSoundChannel* channel) {
  if (channel != nullptr) channel->Clear();
}

}  // namespace framework
