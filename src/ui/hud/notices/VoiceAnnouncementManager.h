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

// The announcer: plays its lines by name, and turns kills and knock-downs into a line and two
// texts.
class VoiceAnnouncementManager : public framework::ZarnSingleton<VoiceAnnouncementManager> {
 public:
  // The headline for the kill feed, which may be empty, and the sentence for the log as rich text.
  using AnnounceMessage = engine::Callback<const std::string&, const std::string&>;

  void InitTeam(const engine::List<engine::Shared<net::PartyInfo>>& parties);
  void Clear() { m_Judge = {}; }
  void UpdateTotalPlayerCount(int count) { m_Judge.TotalPlayerCount = count; }
  void UpdateRemainingPlayerCount(int count) { m_Judge.RemainingPlayerCount = count; }

  void Play(framework::UniversalSoundName name);
  void Play(net::ZarnPingType pingType);
  // In seconds; -1 without a clip.
  float GetLengthOfSound(framework::UniversalSoundName name) const;

  // Calls back at once, for every kill.
  void KillBroadcast(const net::KillBroadcast& record, const AnnounceMessage& callback);
  // Calls back at once, unless monsters or the zone have felled a stranger.
  void BeatDownBroadcast(const net::KillBroadcast& record, const AnnounceMessage& callback);

  void Init() override;

 private:
  void Announce(const Announcement& announcement, const net::KillBroadcast& record,
                const AnnounceMessage& callback);
  engine::Shared<engine::AudioClip> ClipOf(framework::UniversalSoundName name) const;

  KillJudge m_Judge;
  engine::Shared<framework::VornSoundObject> m_VoiceOverSound;
};

}  // namespace ui
