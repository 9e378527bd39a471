/*
 * Plays announcer lines one after another and turns kill records into texts. A record goes to the
 * judge first, then Announce plays the chosen voice line and hands headline and sentence to the
 * callback. The lines share one clock, m_SpeaksUntil, which holds the end of the last accepted
 * line. The clips are loaded asynchronously by Init; until they arrive nothing is spoken, but the
 * texts are still delivered.
 */
#include "ui/hud/notices/VoiceAnnouncementManager.h"

#include <algorithm>
#include <string>
#include <utility>

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Ref.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "framework/sound/SoundManager.h"
#include "framework/sound/VornSoundSystem.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "ui/hud/notices/KillNames.h"

namespace ui {

using engine::Format;
using engine::List;
using engine::Ref;
using engine::Shared;

using data::LocalizeSystem;
using Line = framework::UniversalSoundName;

REGISTER_CLASS(VoiceAnnouncementManager, "Zarn.Vorn.Sound.VoiceAnnouncementManager");

namespace {

// In seconds. After that, a line would tell of what is no longer so.
constexpr double LongestWait = 2;

// One entry for each line from FirstKO to MVPKO.
constexpr const char* AnnounceKeys[] = {
    "FIRST_KO",   "KO",         "DOUBLE_KO", "TRIPPLE_KO", "QUADRO_KO",     "PENTA_KO", "RAMPAGE",
    "DOMINATING", "UNSTOPABLE", "LEGENDARY", "CONQUEROR",  "PARTY_CRUSHER", "SHUTDOWN", "MVP_KO"};
// In the order of VoiceMessagekey.
constexpr const char* LogKeys[] = {"HAS_BEEN_BEAT_DOWN_BY", "HAS_BEEN_BEAT_DOWN", "HAS_BEEN_KO_BY",
                                   "HAS_BEEN_KO", "HAS_BEEN_KILLED_BY"};

// Lines outside the range have no entry in AnnounceKeys and give an empty headline, None among
// them.
std::string HeadlineOf(Line line) {
  if (line < Line::FirstKO || line > Line::MVPKO) return "";
  return LocalizeSystem::Get(AnnounceKeys[int(line) - int(Line::FirstKO)]);
}

// Names the killer if there is one.
std::string SentenceOf(VoiceMessagekey key, const net::KillBroadcast& record) {
  const std::string killer = KillerOf(record);
  // The judge may pick a sentence without a killer although the record names one. The key is then
  // changed to the form that has room for the name.
  if (!killer.empty() && key == VoiceMessagekey::HasBeenBeatDown)
    key = VoiceMessagekey::HasBeenBeatDownBy;
  if (!killer.empty() && key == VoiceMessagekey::HasBeenKO) key = VoiceMessagekey::HasBeenKOBy;
  // The key indexes LogKeys, which has no entry for None, so Announce must return before this
  // point in that case. Both names pass through SafeName because the sentence is rich text.
  return Format(killer.empty() ? "{0} {1}" : "{0} {1} {2}", engine::SafeName(VictimOf(record)),
                LocalizeSystem::Get(LogKeys[int(key)]), engine::SafeName(killer));
}

}  // namespace

void VoiceAnnouncementManager::Init() {
  const auto resources = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  resources->Loader()->StartLoadAssetBundleAssetAsync<framework::VornSoundObject>(
      "ScriptableObject/Sound/VoiceOver_Sound", true,
      [self = Ref(this)](Shared<framework::VornSoundObject> sounds) {
        if (self) self->m_VoiceOverSound = std::move(sounds);
      });
}

void VoiceAnnouncementManager::InitTeam(const List<Shared<net::PartyInfo>>& parties) {
  m_Judge.InitTeam(parties, data::UserCache()->UserId());
}

Shared<engine::AudioClip> VoiceAnnouncementManager::ClipOf(Line name) const {
  return m_VoiceOverSound ? m_VoiceOverSound->GetAudioClip(name) : nullptr;
}

// If the last line ends at 10 and the time is 9, a clip of 3 seconds starts at 10 and moves the
// end to 13. Another call at 10.5 would wait 2.5 seconds and is dropped.
void VoiceAnnouncementManager::Play(Line name) {
  const auto clip = ClipOf(name);
  const double wait = std::max(m_SpeaksUntil - engine::Time::Now(), 0.0);
  // Returns before the clock is moved, so a dropped line does not delay later ones.
  if (!clip || wait > LongestWait) return;
  m_SpeaksUntil = engine::Time::Now() + wait + clip->Length();
  // Holds the clip by value, as a delayed call runs after this method has returned.
  const auto speak = [clip] {
    framework::SoundManager::PlayOneShot(framework::SoundType::SoundEffect, clip);
  };
  if (wait > 0) {
    CallAfter(float(wait), speak);
  } else {
    speak();
  }
}

void VoiceAnnouncementManager::Play(net::ZarnPingType pingType) {
  const bool hasOwnLine =
      pingType >= net::ZarnPingType::Retreat && pingType <= net::ZarnPingType::Loot;
  // The number of the ping type is the offset from PingEnemySpoted, so both enums must keep the
  // same order. Types outside the range use PingEnemySpoted itself.
  Play(Line(int(Line::PingEnemySpoted) + (hasOwnLine ? int(pingType) : 0)));
}

float VoiceAnnouncementManager::GetLengthOfSound(Line name) const {
  const auto clip = ClipOf(name);
  return clip ? clip->Length() : -1;
}

// Changes the streaks in the judge, so passing the same record twice would count it twice.
// BeatDownBroadcast leaves them alone.
void VoiceAnnouncementManager::KillBroadcast(const net::KillBroadcast& record,
                                             const AnnounceMessage& callback) {
  Announce(m_Judge.JudgeKill(record), record, callback);
}

void VoiceAnnouncementManager::BeatDownBroadcast(const net::KillBroadcast& record,
                                                 const AnnounceMessage& callback) {
  Announce(m_Judge.JudgeBeatDown(record), record, callback);
}

void VoiceAnnouncementManager::Announce(const Announcement& announcement,
                                        const net::KillBroadcast& record,
                                        const AnnounceMessage& callback) {
  if (announcement.Sentence == VoiceMessagekey::None) return;
  // The callback follows even if the voice line is dropped or has no clip.
  Play(announcement.Voice);
  callback(HeadlineOf(announcement.Headline), SentenceOf(announcement.Sentence, record));
}

}  // namespace ui
