#pragma once

#include <cstdint>
#include <optional>
#include <unordered_map>

#include "engine/reflect/Enum.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/sound/VornSoundObject.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace net {
struct KillBroadcast;
struct PartyInfo;
}  // namespace net

namespace ui {

ENUM(VoiceMessagekey, int32_t, HasBeenBeatDownBy, HasBeenBeatDown, HasBeenKOBy, HasBeenKO,
     HasBeenKilledBy, None);

// What is said about a kill or a knock-down.
struct Announcement {
  framework::UniversalSoundName Headline = {};
  VoiceMessagekey Sentence = VoiceMessagekey::None;
  framework::UniversalSoundName Voice = {};

  bool operator==(const Announcement&) const = default;
};

// Judges kills and knock-downs as the local player sees them: streaks, first blood, the end of a
// whole party or of a long streak.
class KillJudge {
 public:
  int TotalPlayerCount = 0;
  int RemainingPlayerCount = 0;  // already without the victim that is being judged

  void InitTeam(const engine::List<engine::Shared<net::PartyInfo>>& parties, int32_t ownUserId);

  // There is always a sentence; headline and voice may be None.
  Announcement JudgeKill(const net::KillBroadcast& kill);
  // Without a sentence where it is none of the player's business.
  Announcement JudgeBeatDown(const net::KillBroadcast& beatDown) const;

 private:
  enum class VoiceAction { Self, Party, ThirdPerson };
  struct VoicePersonalProgress {
    int32_t PartyId = 0;
    int NumberPlayerKilled = 0;
    std::optional<int32_t> KillerId;
  };

  // None for a monster, the zone, and a player of no known party.
  std::optional<VoiceAction> RelationOf(int32_t id, net::eActorType type) const;
  Announcement JudgePlayerKill(int32_t killerId, VoiceAction killer, int32_t victimId,
                               VoiceAction victim);
  bool IsPartyCrusher(int32_t killerId, int32_t partyId) const;

  std::unordered_map<int32_t, VoicePersonalProgress> m_Players;
  int32_t m_RealUserId = 0;
};

}  // namespace ui
