/*
 * Turns a kill or knock-down record into a headline, a sentence and a voice line. InitTeam fills
 * the player table, RelationOf sorts each side into self, party or stranger, and the judging
 * methods choose from that pair. JudgeKill also writes streaks and killers into the table, so the
 * result depends on earlier kills and each kill must be judged once, in order.
 * RemainingPlayerCount has to be set before the kill is judged.
 */
#include "ui/hud/notices/KillJudge.h"

#include <algorithm>
#include <optional>
#include <utility>

#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace ui {

using engine::List;
using engine::Shared;

using Line = framework::UniversalSoundName;
using net::eActorType;
using enum VoiceMessagekey;

namespace {

constexpr int VICTIM_SHUTDOWN = 6;
constexpr int KILLED_STREAK = 6;
constexpr int StreakLines = 10;

// After ten kills, the last four lines repeat, and every fifth kill has none.
Line StreakLine(int kills) {
  // Zero kills count as one, so 0 and 1 both give KO, and 10 gives KO + 9.
  if (kills <= StreakLines) return Line(int(Line::KO) + std::max(kills, 1) - 1);
  // 11 gives KO + 6, 14 gives KO + 9, 15 gives None, and 16 starts again at KO + 6.
  return kills % 5 == 0 ? Line::None : Line(int(Line::KO) + KILLED_STREAK + kills % 5 - 1);
}

Announcement Call(Line line) {
  return {line, HasBeenKOBy, line};
}

}  // namespace

// The old table is moved out first, so players who are no longer listed drop out. A null list
// leaves the table empty, and then nobody has a relation.
void KillJudge::InitTeam(const List<Shared<net::PartyInfo>>& parties, int32_t ownUserId) {
  auto known = std::exchange(m_Players, {});
  m_RealUserId = ownUserId;
  if (!parties) return;
  for (const auto& party : parties) {
    if (!party || !party->MemberIds) continue;
    for (const int32_t userId : party->MemberIds) {
      // Copies the streak and the last killer; a new player gets a fresh entry. The party is set
      // afterwards because it may have changed.
      m_Players[userId] = known[userId];
      m_Players[userId].PartyId = party->PartyId;
    }
  }
}

std::optional<KillJudge::VoiceAction> KillJudge::RelationOf(int32_t id, eActorType type) const {
  const auto player = m_Players.find(id);
  if (type != eActorType::Character || player == m_Players.end()) return std::nullopt;
  if (id == m_RealUserId) return VoiceAction::Self;
  // If the local player is not in the table, every other known player counts as a stranger.
  const auto own = m_Players.find(m_RealUserId);
  const bool isMate = own != m_Players.end() && own->second.PartyId == player->second.PartyId;
  return isMate ? VoiceAction::Party : VoiceAction::ThirdPerson;
}

Announcement KillJudge::JudgeKill(const net::KillBroadcast& kill) {
  const auto killer = RelationOf(kill.KillerId, kill.KillerType);
  const auto victim = RelationOf(kill.VictimId, kill.VictimType);
  if (kill.VictimType == eActorType::Monster) {
    const Line line = killer ? Line::MVPKO : Line::None;
    return {line, HasBeenKilledBy, line};
  }
  // Only kills between two known players reach the table, which is why JudgePlayerKill can use
  // at() without a check.
  if (killer && victim) return JudgePlayerKill(kill.KillerId, *killer, kill.VictimId, *victim);
  // A player killed, but one side is unknown: there is a sentence without headline or voice. Below
  // this line the killer is not a player.
  if (kill.KillerType == eActorType::Character) return Call(Line::None);
  if (victim == VoiceAction::Self) return {Line::KO, HasBeenKO, Line::YouHaveBeenKnockOut};
  if (victim != VoiceAction::Party) return {Line::None, HasBeenKO, Line::None};
  if (kill.KillerType == eActorType::Monster)
    return {Line::None, HasBeenBeatDown, Line::YourFriendIsDown};
  return {Line::None, HasBeenKO, Line::YourFriendHasBeenKO};
}

Announcement KillJudge::JudgePlayerKill(int32_t killerId, VoiceAction killer, int32_t victimId,
                                        VoiceAction victim) {
  VoicePersonalProgress& winner = m_Players.at(killerId);
  VoicePersonalProgress& loser = m_Players.at(victimId);
  // Must come before IsPartyCrusher, which expects the present victim to carry this killer too.
  loser.KillerId = killerId;
  // A kill by a party mate counts as ours unless we are the victim.
  const bool isOurKill =
      killer == VoiceAction::Self || (killer == VoiceAction::Party && victim != VoiceAction::Self);
  const bool isMateLost = !isOurKill && victim == VoiceAction::Party;
  // The remaining count leaves out the victim, so with 20 players the first kill is the one that
  // leaves 19.
  const bool isFirstBlood = !isMateLost && RemainingPlayerCount + 1 == int(m_Players.size());
  if (isOurKill || (isFirstBlood && victim != VoiceAction::Self)) ++winner.NumberPlayerKilled;

  // The order is the priority: a finished party beats first blood, which beats the streak. The
  // kill has already been counted, so the streak grows even when another headline is shown.
  if (IsPartyCrusher(killerId, loser.PartyId)) return Call(Line::PartyCrusher);
  if (isFirstBlood) return Call(Line::FirstKO);
  if (isOurKill) return Call(StreakLine(winner.NumberPlayerKilled));

  const int kills = (victim == VoiceAction::ThirdPerson ? winner : loser).NumberPlayerKilled;
  // When we or a mate die, the victim's streak decides: five kills give KO + 4, six give Shutdown.
  const Line headline = kills >= VICTIM_SHUTDOWN ? Line::Shutdown : StreakLine(kills);
  if (victim == VoiceAction::Self) return {headline, HasBeenKOBy, Line::YouHaveBeenKnockOut};
  if (headline == Line::Shutdown) return Call(headline);
  return {headline, HasBeenKOBy,
          isMateLost ? Line::YourFriendHasBeenKnockOut : Line::SomeoneHasBeenKnockOut};
}

// True if every listed member of the party was last killed by this killer. A member without a
// killer differs from any id and ends the search. A party of one does not count.
bool KillJudge::IsPartyCrusher(int32_t killerId, int32_t partyId) const {
  int members = 0;
  for (const auto& [userId, player] : m_Players) {
    if (player.PartyId != partyId) continue;
    if (player.KillerId != killerId) return false;
    ++members;
  }
  return members > 1;
}

Announcement KillJudge::JudgeBeatDown(const net::KillBroadcast& beatDown) const {
  const auto killer = RelationOf(beatDown.KillerId, beatDown.KillerType);
  const auto victim = RelationOf(beatDown.VictimId, beatDown.VictimType);
  const bool isByPlayer = beatDown.KillerType == eActorType::Character;
  if (!isByPlayer && beatDown.KillerType != eActorType::None &&
      beatDown.KillerType != eActorType::Monster)
    return {};
  // An empty killer also differs from Self, so the zone and monsters are included here. Knocking
  // oneself down falls through to the last return.
  if (victim == VoiceAction::Self && killer != VoiceAction::Self) {
    return {Line::None, isByPlayer ? HasBeenBeatDownBy : HasBeenBeatDown, Line::YouHaveGotBeatDown};
  }
  if (victim == VoiceAction::Party && killer != VoiceAction::Self && killer != VoiceAction::Party) {
    return {Line::None, HasBeenBeatDown, Line::YourFriendIsDown};
  }
  return killer ? Announcement{Line::None, HasBeenBeatDownBy, Line::BeatDown} : Announcement{};
}

}  // namespace ui
