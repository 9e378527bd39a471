/*
 * Checks which headline, sentence and voice line the judge picks for a kill or a knock-down, as
 * seen by player 1. The helpers build a fixed set of parties and single broadcasts, and a judge is
 * told the parties before it gets the first broadcast. It keeps the player's streak between calls,
 * so tests of single cases make a new judge for each.
 */
#include <gtest/gtest.h>

#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "ui/hud/notices/KillJudge.h"

namespace ui {
namespace {

using enum framework::UniversalSoundName;
using Key = VoiceMessagekey;
using net::eActorType;
constexpr auto Silent = framework::UniversalSoundName::None;

// The player's party has the members 1 and 2, and another one has 3 and 4. Players from 5 on are
// alone.
auto AllParties() {
  auto parties = engine::List<engine::Shared<net::PartyInfo>>::New();
  // The steps are 1, 3, 5, 6 and so on up to 29, which makes 27 parties with 29 players.
  for (int32_t first = 1; first < 30; first += first < 5 ? 2 : 1) {
    const auto party = engine::New<net::PartyInfo>();
    party->PartyId = first;
    party->MemberIds =
        first < 5 ? engine::List<int32_t>{first, first + 1} : engine::List<int32_t>{first};
    parties.Add(party);
  }
  return parties;
}

KillJudge MakeJudge() {
  KillJudge judge;
  judge.InitTeam(AllParties(), 1);
  return judge;
}

net::KillBroadcast Kill(int32_t killer, int32_t victim,
                        eActorType killerType = eActorType::Character,
                        eActorType victimType = eActorType::Character) {
  net::KillBroadcast kill;
  kill.KillerId = killer, kill.KillerType = killerType;
  kill.VictimId = victim, kill.VictimType = victimType;
  return kill;
}

TEST(KillJudgeTest, TheOwnStreakRisesAndThenComesRound) {
  KillJudge judge = MakeJudge();
  int32_t victim = 5;
  // After the tenth kill the last four lines come round again for kills 11 to 14. The 15th is
  // silent and the 16th starts the round once more.
  for (const auto line :
       {KO, DoubleKO, TripleKO, QuadroKO, PentaKO, Rampage, Dominating, Unstopable, Legendary,
        Conqueror, Dominating, Unstopable, Legendary, Conqueror, Silent, Dominating}) {
    // The streak has to survive this call.
    judge.InitTeam(AllParties(), 1);  // The list comes again for each latecomer.
    EXPECT_EQ(judge.JudgeKill(Kill(1, victim++)), (Announcement{line, Key::HasBeenKOBy, line}))
        << victim;
  }
  EXPECT_EQ(judge.JudgeKill(Kill(3, 1)),
            (Announcement{Shutdown, Key::HasBeenKOBy, YouHaveBeenKnockOut}));
}

TEST(KillJudgeTest, EveryKillGetsASentence) {
  // Ids alone decide nothing: a monster may share id 1 with the player, as killer or as victim.
  // Players 77 and 78 belong to no party, so their kill stays silent.
  const std::pair<net::KillBroadcast, Announcement> cases[] = {
      {Kill(5, 2), {KO, Key::HasBeenKOBy, YourFriendHasBeenKnockOut}},
      {Kill(5, 6), {KO, Key::HasBeenKOBy, SomeoneHasBeenKnockOut}},
      {Kill(2, 1, eActorType::Character, eActorType::Monster),
       {MVPKO, Key::HasBeenKilledBy, MVPKO}},
      {Kill(1, 1, eActorType::Monster), {KO, Key::HasBeenKO, YouHaveBeenKnockOut}},
      {Kill(-1, 6, eActorType::None), {Silent, Key::HasBeenKO, Silent}},
      {Kill(77, 78), {Silent, Key::HasBeenKOBy, Silent}}};
  for (const auto& [kill, expected] : cases) {
    EXPECT_EQ(MakeJudge().JudgeKill(kill), expected) << kill.KillerId << " " << kill.VictimId;
  }
}

TEST(KillJudgeTest, FirstBloodAndTheEndOfAPartyByOneHand) {
  for (const int32_t second : {1, 2}) {
    KillJudge judge = MakeJudge();
    // The count is set before each call, as it would be after that kill: 29 players less one
    // leaves 28.
    judge.RemainingPlayerCount = 28;
    EXPECT_EQ(judge.JudgeKill(Kill(1, 3)).Headline, FirstKO);
    judge.RemainingPlayerCount = 27;
    // Players 3 and 4 are a whole party. If player 1 takes both, it is PartyCrusher; if player 2
    // takes the second, it is a plain KO.
    EXPECT_EQ(judge.JudgeKill(Kill(second, 4)).Headline, second == 1 ? PartyCrusher : KO);
  }
}

TEST(KillJudgeTest, KnockDownsHaveNoHeadline) {
  // A monster downing a stranger gives an empty announcement, while a stranger downing player 1
  // names who did it.
  const std::pair<net::KillBroadcast, Announcement> cases[] = {
      {Kill(1, 5), {Silent, Key::HasBeenBeatDownBy, BeatDown}},
      {Kill(5, 1), {Silent, Key::HasBeenBeatDownBy, YouHaveGotBeatDown}},
      {Kill(5, 2), {Silent, Key::HasBeenBeatDown, YourFriendIsDown}},
      {Kill(9, 1, eActorType::Monster), {Silent, Key::HasBeenBeatDown, YouHaveGotBeatDown}},
      {Kill(9, 5, eActorType::Monster), {}}};
  for (const auto& [beatDown, expected] : cases) {
    EXPECT_EQ(MakeJudge().JudgeBeatDown(beatDown), expected)
        << beatDown.KillerId << " " << beatDown.VictimId;
  }
}

}  // namespace
}  // namespace ui
