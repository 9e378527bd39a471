#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/core/ZarnSingleton.h"
#include "framework/sound/VornSoundObject.h"
#include "net/protocol/map/PingRecords.h"
#include "ui/hud/notices/KillJudge.h"

namespace engine {
class AudioClip;
}  // namespace engine

namespace framework {
class VornSoundObject;
}  // namespace framework

namespace net {
struct KillBroadcast;
struct PartyInfo;
}  // namespace net

namespace ui {

struct Announcement;

// The announcer. It plays its sentences by name, and turns kills and knock-downs into a sentence
// and two texts.
class VoiceAnnouncementManager : public framework::ZarnSingleton<VoiceAnnouncementManager> {
 public:
  // Gets the headline for the kill feed, which may be empty, and the sentence for the log as rich
  // text.
  using AnnounceMessage = engine::Callback<const std::string&, const std::string&>;

  void InitTeam(const engine::List<engine::Shared<net::PartyInfo>>& parties);
  void Clear() { m_Judge = {}; }
  void UpdateRemainingPlayerCount(int count) { m_Judge.RemainingPlayerCount = count; }

  // Lines wait for each other. One that would come too late is left out.
  void Play(framework::UniversalSoundName name);
  void Play(net::ZarnPingType pingType);
  // In seconds; -1 if there is no clip.
  float GetLengthOfSound(framework::UniversalSoundName name) const;

  // Always calls back, before it returns.
  void KillBroadcast(const net::KillBroadcast& record, const AnnounceMessage& callback);
  // Calls back before it returns, but not if a monster or the zone has knocked down a stranger.
  void BeatDownBroadcast(const net::KillBroadcast& record, const AnnounceMessage& callback);

  void Init() override;

 private:
  void Announce(const Announcement& announcement, const net::KillBroadcast& record,
                const AnnounceMessage& callback);
  engine::Shared<engine::AudioClip> ClipOf(framework::UniversalSoundName name) const;

  KillJudge m_Judge;
  double m_SpeaksUntil = 0;  // when the last line so far ends
  engine::Shared<framework::VornSoundObject> m_VoiceOverSound;
};

}  // namespace ui
