#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/audio/AudioListener.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Callback.h"
#include "engine/reflect/OrderedMap.h"
#include "framework/core/ZarnBaseSystem.h"

namespace framework {

class ZarnSoundConfig : public ZarnBaseConfig {
 public:
  bool UseSound = true;
  FIELDS(BASE(ZarnBaseConfig), UseSound)
};

ENUM(ZarnMixer, int32_t, System, Level);
ENUM(ZarnMixerState, int32_t, Unkown, Enable, Mute);
ENUM(ChannelState, int32_t, None, Ready, Enable);

// An audio source that can be borrowed to play one sound.
class ZarnSoundChannel {
 public:
  struct SoundRecord {
    int32_t Type = 0;
    bool Loop = false;
    float Volume = 1;
  };
  using Callback = engine::Callback<ZarnSoundChannel&>;

  ChannelState State = ChannelState::None;
  engine::Ref<engine::Object> AudioObject;
  engine::Ref<engine::AudioSource> AudioSource;
  Callback CallBack_Loaded;
  Callback CallBack_PlayEnd;
  std::optional<SoundRecord> Source;
  double TimeStamp = 0;  // time when it was taken
  float TimeCheck = 0;   // seconds that it has played

  void Clear();
  void Play();
  void Pause();
  void Stop();
};

// The levels of the mixer's groups in decibels, and some channels for each group.
class ZarnSoundSystem : public ZarnBaseSystem {
 public:
  static constexpr int m_SupportLimit = 16;  // channels in total
  static constexpr float Silence = -80;

  void Init(engine::Shared<ZarnBaseConfig> config) override;
  void Shutdown() override;
  void OnUpdate() override;

  // Sets a second mixer, to which all levels are copied once.
  void SetLevelMixer(engine::Shared<engine::AudioMixer> levelMixer);
  // Stores the level. It takes effect unless the group is muted.
  void SetVolume(const std::string& type, float volume);
  void SetMute(const std::string& type, bool enable);

  int GetChannelCount() const;
  // Returns a free channel, a new one, or the oldest one of the group. None beyond the limit.
  ZarnSoundChannel* GetChannel(const std::string& type);
  ZarnSoundChannel* CreateChannel(const std::string& type);
  ZarnSoundChannel* PlaySoundClip(const std::string& type, engine::Shared<engine::AudioClip> clip,
                                  bool isLoop, ZarnSoundChannel::Callback eventPlayEnd = {});
  void PlaySoundInner(ZarnSoundChannel& channel);
  void StopSound(ZarnSoundChannel* channel);

 protected:
  struct SoundGroup {
    ZarnMixerState State = ZarnMixerState::Unkown;
    std::string Key;
    float Volume = 0;
    std::vector<std::unique_ptr<ZarnSoundChannel>> Channels;
  };
  void Write(const SoundGroup& group, float decibels);

  engine::Ref<engine::Object> m_SystemObject;
  engine::Ref<engine::Object> m_ListenerObject;
  engine::Shared<engine::AudioMixer> m_FrameMixer;
  engine::Ref<engine::AudioListener> m_Listener;
  engine::OrderedMap<ZarnMixer, engine::Shared<engine::AudioMixer>> m_MixerDict;
  engine::OrderedMap<std::string, SoundGroup> m_GroupDict;
  engine::Shared<ZarnSoundConfig> m_Config;
  float m_MasterVolume = 1;
};

}  // namespace framework
