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

// The announcement of a kill or a knock-down.
struct Announcement {
  framework::UniversalSoundName Headline = {};
  VoiceMessagekey Sentence = VoiceMessagekey::None;
  framework::UniversalSoundName Voice = {};

  bool operator==(const Announcement&) const = default;
};

// Chooses the announcement for kills and knock-downs from the point of view of the local player:
// streaks, first blood, the end of a whole party or of a long streak.
class KillJudge {
 public:
  int RemainingPlayerCount = 0;  // without the present victim

  // Call it whenever the list changes. Whoever stays in it keeps the streak.
  void InitTeam(const engine::List<engine::Shared<net::PartyInfo>>& parties, int32_t ownUserId);

  // There is always a sentence, but headline and voice may be None.
  Announcement JudgeKill(const net::KillBroadcast& kill);
  // Has no sentence if it does not concern the player.
  Announcement JudgeBeatDown(const net::KillBroadcast& beatDown) const;

 private:
  enum class VoiceAction { Self, Party, ThirdPerson };
  struct VoicePersonalProgress {
    int32_t PartyId = 0;
    int NumberPlayerKilled = 0;
    std::optional<int32_t> KillerId;
  };

  // None for a monster, the zone, and a player whose party is unknown.
  std::optional<VoiceAction> RelationOf(int32_t id, net::eActorType type) const;
  Announcement JudgePlayerKill(int32_t killerId, VoiceAction killer, int32_t victimId,
                               VoiceAction victim);
  bool IsPartyCrusher(int32_t killerId, int32_t partyId) const;

  std::unordered_map<int32_t, VoicePersonalProgress> m_Players;
  int32_t m_RealUserId = 0;
};

}  // namespace ui
