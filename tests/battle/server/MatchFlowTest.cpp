/*
 * Plays whole matches through scripted clients and checks both the messages these clients receive
 * and the state the server keeps. A test builds its own Match from parties, observers and bots,
 * moves time on with Run, Step or RunUntil, and then compares the outcome. Await yields one
 * message of a type, while Received lists those that have come, including awaited ones. Forget
 * therefore comes before a count or an Await that older messages of the same type would spoil.
 * With Joins set to false, the test lets the players in itself and can leave some of them out.
 */
#include <gmock/gmock.h>

#include "../Match.h"
#include "Requests.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/status/EffectTinker.h"

namespace battle {
namespace {

using net::MatchTimeState;
using testing::ElementsAre;

TEST(MatchFlowTest, AMatchStartsMovesItsPlayersAndEnds) {
  Match match({.Parties = {{Ann}, {Bob}}});
  match.RunUntil(MatchTimeState::Parachute);
  net::DropoutInformRequest wish;
  wish.DropPosition = engine::New<net::Position>(20.0F, 300.0F);
  match.Client(Ann).Send(wish);
  // The wish asks for Z 300, but the landing is expected near Z 100 while X stays near 20. A place
  // beyond the edge is pulled back to the map instead of being refused.
  const net::Position landed = *match.Client(Ann).Await<net::DropoutResponse>().DropPosition;
  EXPECT_NEAR(landed.X, 20, 1.5);
  EXPECT_NEAR(landed.Z, 100, 3);

  match.RunUntil(MatchTimeState::MatchStart);
  std::vector<MatchTimeState> states;
  for (const auto& news : match.Client(Bob).Received<net::MatchTimeBroadcast>()) {
    // Equal neighbours are merged, so the number of broadcasts within a phase does not matter. A
    // phase that is skipped, repeated later or out of order still fails the comparison.
    if (states.empty() || states.back() != news.TimeState) states.push_back(news.TimeState);
  }
  EXPECT_THAT(states, ElementsAre(MatchTimeState::MatchCountdown, MatchTimeState::Parachute,
                                  MatchTimeState::MatchStart));

  match.PlaceBeside(Ann, Bob);
  match.Client(Bob).Move(1, 0);
  EXPECT_EQ(match.Client(Ann).Await<net::MoveCommandBroadcast>().UserId, Bob);
  match.Client(Bob).Move(0, 0);
  match.Run(0.2);
  // Bob has walked away in the meantime, so both are put together again before the attack.
  match.PlaceBeside(Ann, Bob);
  match.Client(Ann).Attack(Bob);
  EXPECT_EQ(match.Client(Bob).Await<net::SkillCommandBroadcast>().UserId, Ann);
  const auto hit = match.Client(Bob).Await<net::HitBroadcast>();
  EXPECT_EQ(hit.TargetId, Bob);
  EXPECT_LT(hit.CurrentHp, hit.MaxHp);

  // The first argument is the victim and the second gets the kill: Bob ends as number 2, and Ann
  // has one kill in her result.
  match.Strike(Bob, Ann);
  EXPECT_EQ(match.Client(Bob).Await<net::ResultBroadcast>().Data->Ranking, 2);
  const auto won = match.Client(Ann).Await<net::ResultBroadcast>();
  EXPECT_EQ(won.Data->Ranking, 1);
  EXPECT_EQ(won.Data->ResultList[0]->Kill, 1);
  match.RunUntilExit();
  EXPECT_EQ(match.ExitCode, 0);
  EXPECT_EQ(match.Results.size(), 2U);
  // Results holds an entry for each of the two players, whereas the web side has a single entry.
  EXPECT_EQ(match.Web.Results().size(), 1U);
  // The death that ends the match for a lone player is a part of the statistics.
  std::vector<net::StatActionKey> actions;
  for (const auto& stat : match.Results.at(Bob).UserActionStats) actions.push_back(stat->ActionKey);
  EXPECT_THAT(actions,
              testing::IsSupersetOf({net::StatActionKey::DieFirst, net::StatActionKey::KilledBy}));
}

TEST(MatchFlowTest, WaitsForPlayersButNotForObserversNorForEver) {
  Match match({.Parties = {{Ann}, {Bob, Cho}}, .Observers = {Eve}, .Joins = false});
  // Cho is missing although everybody else is ready, and this alone must keep the match waiting.
  for (const int32_t userId : {Ann, Bob, Eve}) {
    match.Join(userId);
    match.Client(userId).ConfirmReady();
  }
  match.Run(40);
  // The departure of an observer must not be taken for the arrival of the last player, so the
  // state is checked again a little later.
  match.Remove(Eve);
  match.Run(4);
  EXPECT_EQ(match.Server().Data.TimeState, MatchTimeState::Waiting);
  match.RunUntil(MatchTimeState::MatchStart, 4);

  // A latecomer lands in the next circle, and belongs to her party. She can be hurt as soon as her
  // phone has loaded.
  data::UserCache()->NextCirclePosition = engine::New<net::Position>(80.0F, 20.0F);
  data::UserCache()->NextCircleScale = 6;
  const auto welcome = match.Join(Cho);
  EXPECT_THAT(welcome.PartyUserIds.Items(), ElementsAre(Bob, Cho));
  // With the centre at (80, 20), X may lie between 77 and 83 and Z between 17 and 23.
  const net::Position landed = *match.Client(Cho).Await<net::DropoutResponse>().DropPosition;
  EXPECT_NEAR(landed.X, 80, 3);
  EXPECT_NEAR(landed.Z, 20, 3);
  // IsSpar must outlast a long wait, because it ends with the ready message and not after a fixed
  // time. Right after ConfirmReady it has to be gone.
  match.Run(20);
  EXPECT_TRUE(match.Actor(Cho).ActorStatistics().IsSpar);
  match.Client(Cho).ConfirmReady();
  match.Run(0.1);
  EXPECT_FALSE(match.Actor(Cho).ActorStatistics().IsSpar);
  EXPECT_EQ(match.Server().Data.m_RemainingPlayer, 3);

  // The announcer must know her, but the observer is no player.
  std::vector<std::vector<int32_t>> parties;
  for (const auto& party :
       match.Client(Ann).Received<net::SendPartyInfoBroadcast>().back().PartyList.Clone()) {
    parties.push_back(party->MemberIds.Items());
  }
  EXPECT_THAT(parties, ElementsAre(ElementsAre(Ann), ElementsAre(Bob, Cho)));
}

TEST(MatchFlowTest, FriendsWaitBesideEachOther) {
  Match match({.Parties = {{Ann, Bob, Cho, Dan}}});
  for (const int32_t userId : {Bob, Cho, Dan}) {
    // No time has run yet, so these are the places the players got on joining. They must be
    // neither inside each other nor far apart.
    const float distance = Distance(match.Actor(Ann).Position(), match.Actor(userId).Position());
    EXPECT_THAT(distance, testing::AllOf(testing::Gt(1), testing::Lt(4)));
  }
}

TEST(MatchFlowTest, GivesUpWhenNobodyComes) {
  Match match({.Parties = {{Ann}}, .Joins = false});
  // Stops five seconds before the limit, when there must be no exit code yet. The run of 10 that
  // follows passes the limit by about five seconds.
  for (int second = 0; second < server::MatchClock::LongestWait - 5; ++second) match.Step(1);
  EXPECT_FALSE(match.ExitCode);
  match.Run(10);
  EXPECT_EQ(match.ExitCode, 3);
  // The exchange takes the expected message out and leaves Errors empty.
  EXPECT_THAT(std::exchange(match.Errors, {}), ElementsAre(testing::HasSubstr("no player")));
}

TEST(MatchFlowTest, EndsWhenAllPlayersLeaveDuringTheCountdown) {
  // With 2, only Ann and Bob are there. With 3, the first bot has joined them, and it must not
  // keep the match alive once both players have gone. The exit code is 0, unlike the 3 of a match
  // to which nobody came.
  for (const int32_t present : {2, 3}) {  // also when the first bot has come
    Match match({.Parties = {{Ann}, {Bob}}, .Bots = 8});
    match.RunUntil(MatchTimeState::MatchCountdown);
    match.RunUntil([&] { return data::UserCache()->ActorDict.Count() == present; }, 2);
    for (const int32_t userId : {Ann, Bob}) match.Client(userId).Disconnect();
    match.RunUntil([&] { return match.ExitCode.has_value(); }, 5);
    EXPECT_EQ(match.ExitCode, 0);
  }
}

TEST(MatchFlowTest, EndsWhenNobodyIsLeftToWaitFor) {
  Match match({.Parties = {{Ann, Bob}}, .Observers = {Eve}, .Joins = false});
  for (const int32_t userId : {Ann, Eve}) match.Join(userId);
  match.Client(Ann).ConfirmReady();
  // Before the first removal Ann is present, and before the second the absent Bob is still
  // expected, so the match goes on both times. After Bob's removal only the observer Eve remains,
  // and she is no reason to wait.
  for (const int32_t userId : {Ann, Bob}) {
    match.Run(2);
    EXPECT_FALSE(match.ExitCode);
    match.Remove(userId);
  }
  match.Run(2);
  EXPECT_EQ(match.ExitCode, 0);
}

TEST(MatchFlowTest, EndsWhenTheLineOfTheLastPlayerBreaksAfterAGoodbye) {
  Match match({.Parties = {{Ann}, {Bob}}});
  match.RunUntil(MatchTimeState::MatchCountdown);
  match.Server().Data.MatchTime = 15;
  match.Client(Ann).Disconnect();
  match.Client(Bob).Send(GameplayId(net::Gameplay::MessageId::UserLeaveRequest));
  // The goodbye needs this moment to reach the server. If the line were unplugged first, the
  // request would be lost and the test would cover a plain disconnection.
  match.Run(0.1);
  match.Network.SetPlugged(match.Client(Bob).Ip, false);
  // Bob's client never calls Disconnect, so the server has to end the match without hearing from
  // him again.
  match.RunUntil([&] { return match.ExitCode.has_value(); }, 20);
  EXPECT_EQ(match.ExitCode, 0);
}

TEST(MatchFlowTest, TheSupervisorMayChangeTypeAndMapUntilPlayersCome) {
  Match match({.Parties = {{Ann}}, .Joins = false, .Configure = [](data::GameConfigModel&) {
                 // The row is cloned before its Id changes, because otherwise map 1 itself would
                 // become map 2. The copy gives the supervisor a second valid map to choose.
                 const auto other = data::FindRow<data::WorldMap>(1).Clone();
                 other->Id = 2;
                 data::Tables().GetMasterDataDict(typeid(data::WorldMap)).Set(2, other);
               }});
  net::GameModeHeadlessBroadcast mode;
  // Calls the handler of the supervisor directly, without a network message in between. Both calls
  // reuse the same broadcast object, so each one sets both of its fields.
  const auto change = [&](net::ZarnMatchType type, int32_t mapId) {
    mode.MatchType = type;
    mode.MapId = mapId;
    match.Server().Supervisor.OnGameModeHeadlessBroadcast(mode);
  };
  change(net::ZarnMatchType::Ranked, 2);
  net::RegisterResponse welcome = match.Join(Ann);
  EXPECT_EQ(welcome.MatchType, net::ZarnMatchType::Ranked);
  EXPECT_EQ(welcome.MapId, 2);

  // After Ann has joined, the type still follows the supervisor, but the map stays at 2, which is
  // the one her welcome named.
  change(net::ZarnMatchType::Casual, 1);
  EXPECT_EQ(match.Server().Data.m_MatchType, net::ZarnMatchType::Casual);
  EXPECT_EQ(match.Server().Data.m_MapId, 2);
}

TEST(MatchFlowTest, APartyThatNeverCameRanksLast) {
  Match match({.Parties = {{Ann}, {Bob}, {Cho}}, .Joins = false});
  for (const int32_t userId : {Ann, Bob}) match.Join(userId);
  // Cho never joins, so the clock is started by hand instead of waiting for her.
  match.Server().Clock.StartMatch();
  match.RunUntil(MatchTimeState::MatchStart);
  match.Strike(Ann, Bob);
  // Three parties were announced, yet Ann gets rank 2 and not 3 when she falls. The absent party
  // counts as already beaten, so Bob has won at the same moment.
  EXPECT_EQ(match.Client(Ann).Await<net::ResultBroadcast>().Data->Ranking, 2);
  EXPECT_EQ(match.Client(Bob).Await<net::ResultBroadcast>().Data->Ranking, 1);
  EXPECT_EQ(match.Join(Cho).ErrorData->Message, "MATCH_ENDED");
}

TEST(MatchFlowTest, AFriendWhoArrivesLateIsKnownFromAfar) {
  Match match({.Parties = {{Ann, Bob}, {Cho}}, .Joins = false});
  for (const int32_t userId : {Ann, Cho}) match.Join(userId);
  match.Server().Clock.StartMatch();
  match.RunUntil(MatchTimeState::MatchStart);
  match.Place(Ann, 99, 1);
  // Without this, an older EnterAreaBroadcast could satisfy the Await below.
  match.Client(Ann).Forget();
  EXPECT_THAT(match.Join(Bob).PartyUserIds.Items(), testing::UnorderedElementsAre(Ann, Bob));
  // If Bob had landed close to Ann, the two would meet anyway and the test would prove nothing, so
  // it stops here in that case.
  ASSERT_GT(Distance(match.Actor(Ann).Position(), match.Actor(Bob).Position()), 10);
  for (const auto& [userId, friendId] : {std::pair(Ann, Bob), {Bob, Ann}}) {
    EXPECT_EQ(match.Client(userId).Await<net::EnterAreaBroadcast>().UserGameDetail->Data->UserId,
              friendId);
  }
}

TEST(MatchFlowTest, NobodyActsOrIsHurtBeforeTheLanding) {
  Match match({.Parties = {{Ann}, {Bob}}, .HasFall = true});
  match.RunUntil(MatchTimeState::MatchStart);
  match.PlaceBeside(Ann, Bob);
  match.Give(Ann, Milk, net::ItemGroupType::Item);
  ScriptedClient& ann = match.Client(Ann);
  const Vector3 place = match.Actor(Ann).Position();
  // A reference, so that later checks read the current health, while the next line keeps a copy of
  // the value at the start.
  const int32_t& health = match.Actor(Bob).Dynamic().HitPoint;
  const int32_t full = health;
  const float fall = server::MatchClock::LandingTime();
  // Tries an attack and an item every 0.1 until the given match time, so that the whole period is
  // covered and not just one moment. It may overshoot by one round: a limit of 0.2 before the
  // landing still ends about 0.1 before it.
  const auto actUntil = [&](float time) {
    while (match.Server().Data.MatchTime < time) {
      ann.Attack(Bob);
      ann.Send(Use(0));
      match.Run(0.1);
    }
  };
  // The walk is requested during the fall, and the position must stay exactly the same until the
  // landing.
  ann.Move(1, 0);
  actUntil(fall - 0.2F);
  EXPECT_EQ(match.Actor(Ann).Position(), place);
  EXPECT_EQ(match.Inventory(Ann).BackpackList.Count(), 1);
  EXPECT_TRUE(ann.Received<net::SkillCommandBroadcast>().empty());

  // Bob's phone is slower.
  actUntil(fall + 2);
  // Ann has landed and her attacks are broadcast, but Bob keeps his full health until his own
  // client sends a move. Even a move without a direction is enough, as the next step shows.
  EXPECT_FALSE(ann.Received<net::SkillCommandBroadcast>().empty());
  EXPECT_EQ(health, full);
  match.Client(Bob).Move(0, 0);
  actUntil(fall + 4);
  EXPECT_LT(health, full);
}

TEST(MatchFlowTest, WhoeverChoosesTheSamePlaceLandsBesideTheOthers) {
  Match match({.Parties = {{Ann, Bob, Cho}, {Dan}}});
  net::DropoutInformRequest wish;
  wish.DropPosition = engine::New<net::Position>(60.0F, 40.0F);
  for (const int32_t userId : {Ann, Bob, Cho, Dan}) match.Client(userId).Send(wish);
  match.RunUntil(MatchTimeState::MatchStart);
  for (const int32_t userId : {Ann, Bob, Cho, Dan}) {
    const Vector3 place = match.Actor(userId).Position();
    // All four may be at most 2.5 from the chosen point, although they belong to two parties. The
    // lower limit of 0.99 between any two lets a spacing of 1 pass despite rounding.
    EXPECT_LT(Distance(place, Vector3(60, 0, 40)), 2.5F);
    for (const int32_t otherId : {Ann, Bob, Cho, Dan}) {
      if (otherId != userId) EXPECT_GE(Distance(place, match.Actor(otherId).Position()), 0.99F);
    }
  }
}

TEST(MatchFlowTest, FollowsTheSupervisorsPartiesUntilTheParachute) {
  Match match({.Parties = {{Ann, Bob, Cho}, {Dan}}, .Observers = {Eve}, .Joins = false});
  for (const int32_t userId : {Ann, Bob, Cho, Dan, Eve}) match.Join(userId);
  // Ann has joined but does not confirm, which holds the match in its waiting phase for the
  // removals below.
  for (const int32_t userId : {Bob, Cho, Dan}) match.Client(userId).ConfirmReady();
  match.Remove(Eve);
  // The total is still 4, since an observer was never counted. Only the removal of Ann brings it
  // down to 3.
  EXPECT_EQ(match.Client(Dan).Await<net::UserLeaveBroadcast>().TotalPlayer, 4);

  match.Remove(Ann);
  EXPECT_THAT(match.Client(Cho).Await<net::PartyInfoBroadcast>().LeavingUserIds.Items(),
              ElementsAre(Ann));
  EXPECT_EQ(match.Client(Dan).Await<net::UserLeaveBroadcast>().TotalPlayer, 3);
  // While the match is waiting, a removed player loses her character too, and Bob moves up to the
  // first place in the party.
  EXPECT_FALSE(FindCharacter(Ann));
  EXPECT_EQ(match.Client(Ann).Received<net::UserLeaveBroadcast>().back().UserId, Ann);
  EXPECT_EQ(match.Actor(Bob).UserDetail->Data->MemberOrder, 1);

  // With Ann gone, all remaining players are ready, so the match goes on by itself. From the
  // parachute on, a removal is still announced, but the character stays, as Cho's does.
  match.RunUntil(MatchTimeState::Parachute, 3);
  match.Remove(Cho);
  EXPECT_EQ(match.Client(Dan).Await<net::UserLeaveBroadcast>().UserId, Cho);
  EXPECT_TRUE(FindCharacter(Cho));
}

TEST(MatchFlowTest, FillsTheMapWithPartiesOfBots) {
  // A hundred bots are allowed, but the map is limited to 8 places by changing its row directly.
  Match match({.Parties = {{Ann}, {Bob}}, .Bots = 100, .Configure = [](data::GameConfigModel&) {
                 data::FindRow<data::WorldMap>(1)->MaxPlayer = 8;
               }});
  match.RunUntil(MatchTimeState::MatchStart);
  std::vector<int> sizes;
  for (const auto& party :
       match.Client(Ann).Await<net::SendPartyInfoBroadcast>().PartyList.Clone()) {
    sizes.push_back(party->MemberIds.Count());
  }
  // The two players take 2 of the 8 places. The other 6 go to bots, as one full party of four and
  // a party of two for the rest.
  EXPECT_THAT(sizes, ElementsAre(1, 1, 4, 2));

  // Players cannot take the place of a bot, and a match ends when only bots are left.
  const int32_t botId =
      match.Client(Ann).Received<net::RegisterBroadcast>().back().UserFullDetail->Data->UserId;
  match.Connect(Eve).Register(botId);
  EXPECT_EQ(match.Client(Eve).Await<net::RegisterResponse>().ErrorData->Message, "NO_USER_FOUND");
  match.Strike(Ann);
  match.Strike(Bob);
  EXPECT_EQ(match.Server().Data.TimeState, MatchTimeState::MatchEnd);
  const auto result = match.Client(Bob).Await<net::ResultBroadcast>();
  // Both parties of bots are still standing when Bob falls, so he comes third. BotList has 4 + 2 =
  // 6 entries.
  EXPECT_EQ(result.Data->Ranking, 3);
  EXPECT_EQ(result.BotList.Count(), 6);
}

TEST(MatchFlowTest, AClassCanBeChosenAtAnyTimeAndStartsWithItsPlainWeapon) {
  Match match({.Parties = {{Ann}, {Bob}}});
  match.Client(Ann).ChooseClass(GoldenFoil);
  // Ann asks for GoldenFoil but gets Foil: the choice decides the class, not the very weapon. Bob
  // has chosen nothing and starts with empty equipment.
  EXPECT_EQ(match.Client(Bob).Await<net::ChangeClassBroadcast>().WeaponId, Foil);
  match.RunUntil(MatchTimeState::MatchStart);
  EXPECT_THAT(match.Inventory(Ann).GetEquipmentsById().Items(), ElementsAre(Foil));
  EXPECT_EQ(match.Actor(Ann).UserDetail->WeaponId, Foil);
  EXPECT_TRUE(match.Inventory(Bob).GetEquipmentsById().IsEmpty());

  match.Run(10);
  match.Client(Bob).Forget();
  // The second tap asks for the class Ann already has and must not cause another broadcast, hence
  // the count of 1 below.
  for (int tap = 0; tap < 2; ++tap) match.Client(Ann).ChooseClass(Bow);
  EXPECT_EQ(match.Client(Bob).Await<net::ChangeClassBroadcast>().WeaponId, Bow);
  match.Run(0.2);
  EXPECT_EQ(match.Client(Bob).Received<net::ChangeClassBroadcast>().size(), 1U);
}

TEST(MatchFlowTest, RevivesATeamMateUnlessTheRescuerIsDisturbed) {
  Match match({.Parties = {{Ann, Bob}, {Cho}}});
  match.RunUntil(MatchTimeState::MatchStart);
  match.Strike(Bob, Cho);
  ScriptedClient& ann = match.Client(Ann);
  const auto hit = [&](bool isHeal) {
    CombatSystem::I().PerformApplyDamage(&match.Actor(Ann),
                                         {.Net = 1, .IsHeal = isHeal, .SkillId = 504});
  };
  // Runs long enough for the poison to bite and checks that Ann has lost health. Otherwise the
  // case could pass without any disturbance.
  const auto standInPoison = [&] {
    constexpr int32_t PoisonOfTheMap = 752;
    CombatSystem::I().PerformApplyStatus(
        {.Caster = &match.Actor(Cho), .Target = &match.Actor(Ann)},
        VornSkillManager::GetSkillData(PoisonOfTheMap)->SkillLevelList[0]->SkillEffects.Items());
    match.Run(1.1);
    EXPECT_LT(match.Actor(Ann).ActorStatistics().HitPointRatio(), 1);
  };
  // Each case pairs a disturbance with whether the rescue still succeeds. Moving either of the two
  // apart or doing damage stops it, but a heal of the same size does not.
  const std::pair<std::function<void()>, bool> cases[] = {
      {[&] { match.Place(Ann, 50, 49.5F); }, false},
      {[&] { match.Place(Bob, 50, 53); }, false},
      {[&] { hit(false); }, false},
      {[&] { hit(true); }, true},
      {standInPoison, false}};
  for (const auto& [disturb, succeeds] : cases) {
    // Only a successful rescue puts Bob back on his feet. After a failed one he is still down, and
    // another strike would hit a player who is already down.
    if (!match.Actor(Bob).GetIsIncapacitated()) match.Strike(Bob, Cho);
    match.PlaceBeside(Ann, Bob);
    ann.Forget();
    ann.Move(0, 1);
    match.Step();
    // After a lost packet, everything arrives at once.
    ann.Move(1, 0);
    // The stop has to be the last move before the request. The steps that arrive together with it
    // must not cancel the rescue.
    ann.Move(0, 0);
    ann.Send(Rescue(Ann, Bob));
    const float time = ann.Await<net::StartRescueBroadcast>().Time;
    disturb();
    match.Run(time + 0.2);
    EXPECT_EQ(match.Actor(Bob).GetIsIncapacitated(), !succeeds);
    EXPECT_EQ(ann.Received<net::FinishRescueBroadcast>().size(), succeeds ? 1U : 0U);
    // This broadcast comes once whether the rescue succeeds or not, so only FinishRescueBroadcast
    // tells the two outcomes apart.
    EXPECT_EQ(ann.Received<net::CancelInteractBroadcast>().size(), 1U);
    EXPECT_FALSE(match.Actor(Bob).ActorStatistics().OnRescue());
  }
}

TEST(MatchFlowTest, AWhistleIsOnlyUsedUpOnATeamMateWhoIsStillDown) {
  Match match({.Parties = {{Ann, Bob, Dan}, {Cho}}});
  match.RunUntil(MatchTimeState::MatchStart);
  match.Give(Ann, Whistle, net::ItemGroupType::Item, 2);
  ScriptedClient& ann = match.Client(Ann);
  // Each case is what happens to Bob during the whistle and how many of the whistles are left
  // afterwards. Raised by other means, he costs none: 2 stay. Left alone, he uses one up: 1 stays.
  // If he dies, the last one is kept. That case must come last, because the others count on Bob
  // standing again for the next strike.
  const std::pair<std::function<void()>, int32_t> cases[] = {
      {[&] { match.Actor(Bob).ApplyRescue(nullptr, 0); }, 2},
      {[] {}, 1},
      {[&] { match.Strike(Bob, Cho); }, 1}};
  for (const auto& [meanwhile, left] : cases) {
    match.Strike(Bob, Cho);
    match.PlaceBeside(Ann, Bob);
    ann.Forget();
    ann.Send(Use(0, Bob));
    ann.Await<net::StartUseItemBroadcast>();
    meanwhile();
    match.Run(2.2);
    EXPECT_EQ(match.Inventory(Ann).BackpackList[0]->Quantity, left);
    EXPECT_EQ(ann.Received<net::CancelInteractBroadcast>().size(), 1U);
    match.Run(30);  // until the whistle is ready again
  }
}

TEST(MatchFlowTest, APartyIsOutWhenNobodyStandsAndWhoLeftEarlyGetsOneResult) {
  Match match(
      {.Parties = {{Ann, Bob, Cho}, {Dan}, {Eve}}, .MatchType = net::ZarnMatchType::Ranked});
  match.RunUntil(MatchTimeState::MatchStart);
  match.Give(Ann, Material, net::ItemGroupType::Material, 3);
  // The first strike only knocks Ann down, as her friends still stand. The second one kills her.
  match.Strike(Ann, Dan);
  match.Strike(Ann, Dan);
  match.Client(Ann).Send(LeaveWithResult);
  match.Client(Ann).Send(LeaveWithResult);
  const auto early = match.Client(Ann).Await<net::ResultBroadcast>();
  // All three parties still have standing members, so leaving now gives the worst rank, 3. The
  // repeated request must not produce a second result.
  EXPECT_EQ(early.Data->Ranking, 3);
  match.Run(0.1);
  EXPECT_LT(match.Results.at(Ann).Mmr, 0);
  EXPECT_EQ(match.Results.at(Ann).Mmr, early.Data->ResultList[0]->MMR);
  EXPECT_EQ(match.Results.at(Ann).UserItemList.Items().back()->Amount, 3);

  match.Strike(Bob, Dan);
  EXPECT_FALSE(match.Actor(Bob).GetIsDead());
  // Cho is the last one standing, so her fall kills her and Bob together, without a second strike
  // on either.
  match.Strike(Cho, Dan);
  EXPECT_TRUE(match.Actor(Bob).GetIsDead() && match.Actor(Cho).GetIsDead());
  EXPECT_EQ(match.Client(Bob).Await<net::ResultBroadcast>().Data->ResultList.Count(), 3);
  match.Client(Bob).Send(LeaveWithResult);
  match.Run(0.2);
  // Dan and Eve are left in two different parties, so the match must go on.
  EXPECT_EQ(match.Server().Data.m_RemainingPlayer, 2);
  EXPECT_EQ(match.Server().Data.TimeState, MatchTimeState::MatchStart);
  for (const int32_t userId : {Ann, Bob, Cho}) {
    EXPECT_EQ(match.Client(userId).Received<net::ResultBroadcast>().size(), 1U) << userId;
  }

  // After a lost connection, the same result comes again.
  match.Client(Ann).Disconnect();
  match.Run(0.2);
  ASSERT_TRUE(match.Join(Ann).Success);
  match.Client(Ann).AskForGameState();
  EXPECT_EQ(match.Client(Ann).Await<net::ResultBroadcast>().Data->ResultList[0]->MMR,
            early.Data->ResultList[0]->MMR);
}

TEST(MatchFlowTest, ARelicPaysWhoHasItAtTheEnd) {
  constexpr int32_t GoldenLunchbox = 3103;
  Match match({.Parties = {{Ann}, {Bob}, {Cho}}});
  match.RunUntil(MatchTimeState::MatchStart);
  match.Give(Ann, Relic, net::ItemGroupType::Equipment);
  match.Strike(Ann, Bob);
  // Bob is handed a relic of his own here, so the test does not depend on his picking up the one
  // Ann lost.
  match.Give(Bob, Relic, net::ItemGroupType::Equipment);
  match.Strike(Cho, Bob);
  match.Run(0.2);
  // Ann held a relic but fell and gets nothing, Cho never had one, and Bob still has his when he
  // wins.
  for (const auto& [userId, count] : {std::pair(Ann, 0), {Cho, 0}, {Bob, 1}}) {
    EXPECT_EQ(std::ranges::count(match.Results.at(userId).UserItemList, GoldenLunchbox,
                                 [](const auto& item) { return item->ItemId; }),
              count)
        << userId;
  }
}

TEST(MatchFlowTest, AnObserverFollowsOnePlayerAndSeesTheEndOfAMatchWithoutRewards) {
  Match match({.Parties = {{Ann}, {Bob}},
               .Observers = {Eve, Dan},
               .MatchType = net::ZarnMatchType::Custom});
  ScriptedClient& eve = match.Client(Eve);
  EXPECT_EQ(eve.Received<net::RegisterResponse>().at(0).AnotherUserFullDetails.Count(), 1);
  // Phones send this too, while everybody is still waiting.
  eve.Send(Watch(Ann, net::EnterMode::Observer));
  // The answer to Watch has the same type as an ordinary RegisterBroadcast, so it has to be
  // awaited by its message id.
  const auto id = GameplayId(net::Gameplay::MessageId::SpectatorResponse);
  eve.Await<net::RegisterBroadcast>(id);
  match.RunUntil(MatchTimeState::MatchStart);
  // Opposite corners keep the players apart, so that Eve cannot see one merely because she follows
  // the other.
  match.Place(Ann, 10, 10);
  match.Place(Bob, 90, 90);
  for (const int32_t userId : {Ann, Bob}) {
    eve.Send(Watch(userId, net::EnterMode::Observer));
    EXPECT_EQ(eve.Await<net::RegisterBroadcast>(id).UserFullDetail->Data->UserId, userId);
  }
  match.Client(Ann).Attack(-1);
  match.Client(Bob).Attack(-1);
  eve.AskForGameState();
  EXPECT_EQ(eve.Await<net::UpdateGameStateResponse>().CurrentPlayer, 2);
  match.Run(0.2);
  const auto seen = eve.Received<net::SkillCommandBroadcast>();
  // Both players attacked, but Eve watched Bob last, so exactly one command, his, may reach her.
  ASSERT_EQ(seen.size(), 1U);
  EXPECT_EQ(seen[0].UserId, Bob);

  // An observer's list shows the health and the level of all players.
  for (const int32_t userId : {Ann, Bob}) {
    eve.Forget();
    CombatSystem::I().PerformApplyDamage(&match.Actor(userId), {.Net = 100});
    EXPECT_EQ(eve.Await<net::HitBroadcast>().TargetId, userId);
    match.Run(0.2);
    // Eve still follows Bob, yet she must hear of Ann's hits as well, and of Bob's only once
    // although he is both listed and watched.
    EXPECT_EQ(eve.Received<net::HitBroadcast>().size(), 1U);
    CombatSystem::I().PerformLevelUp(&match.Actor(userId), 3);
    EXPECT_EQ(eve.Await<net::LevelUpBroadcast>().UserId, userId);
  }

  match.Give(Bob, Material, net::ItemGroupType::Material);
  match.Strike(Ann);
  EXPECT_EQ(eve.Await<net::ResultBroadcast>().Data->ResultList[0]->UserId, Bob);
  // Her line may have been broken at this moment. The other observer has left.
  match.Remove(Dan);
  eve.Disconnect();
  match.Run(0.2);
  // Eve may come back after the end, whereas a player who joins for the first time then is turned
  // away.
  EXPECT_EQ(match.Join(Eve).AnotherUserFullDetails.Count(), 2);
  eve.AskForGameState();
  EXPECT_EQ(eve.Await<net::ResultBroadcast>().Data->ResultList[0]->UserId, Bob);
  // Bob won with a material in his pouch, but a custom match gives neither items nor experience.
  EXPECT_TRUE(match.Results.at(Bob).UserItemList.IsNoneOrEmpty());
  EXPECT_EQ(match.Results.at(Bob).EarnedExp, 0);
}

TEST(MatchFlowTest, SignalsStayWithinTheParty) {
  Match match({.Parties = {{Ann, Bob}, {Cho}}, .Observers = {Eve}});
  // Cho stands right beside Ann, so distance cannot be the reason why she hears nothing.
  match.PlaceBeside(Ann, Cho);
  match.Client(Eve).Send(Watch(Ann));
  match.Run(0.2);
  net::ExpressionRequest expression;
  expression.MessageId = 1;
  match.Client(Ann).Send(expression);
  net::PingRequest ping;
  ping.Position = engine::New<net::Position>(3.0F, 4.0F);
  for (const auto type : {net::ZarnPingType::Loot, net::ZarnPingType::None, net::ZarnPingType(6)}) {
    ping.PingType = type;
    match.Client(Ann).Send(ping);
  }
  net::DropoutInformRequest wish;
  wish.DropPosition = ping.Position;
  match.Client(Ann).Send(wish);
  match.Run(0.2);
  for (const int32_t userId : {Ann, Bob, Cho, Eve}) {
    // The comparisons below use true as 1 and false as 0. Bob gets one of each signal, Ann no echo
    // of her landing wish, Eve only the ping and Cho nothing. Of the three pings sent, one is
    // passed on.
    const bool isMember = userId == Ann || userId == Bob;
    EXPECT_EQ(match.Client(userId).Received<net::ExpressionBroadcast>().size(), isMember);
    EXPECT_EQ(match.Client(userId).Received<net::PingBroadcast>().size(), userId != Cho);
    EXPECT_EQ(match.Client(userId).Received<net::DropoutInformBroadcast>().size(), userId == Bob);
  }
}

TEST(MatchFlowTest, WhoeverWatchesHearsASignalOnce) {
  Match match({.Parties = {{Ann, Bob, Cho}, {Dan}}});
  match.RunUntil(MatchTimeState::MatchStart);
  match.Strike(Bob);
  match.Strike(Bob);
  // Bob is now a member of the party and also a spectator of Ann, so her ping could reach him in
  // two ways. Two pings in total means one from each sender.
  match.Client(Bob).Send(Watch(Ann));
  match.Run(0.2);
  net::PingRequest ping;
  ping.PingType = net::ZarnPingType::Loot;
  ping.Position = engine::New<net::Position>(3.0F, 4.0F);
  for (const int32_t sender : {Ann, Cho}) match.Client(sender).Send(ping);
  match.Run(0.2);
  EXPECT_EQ(match.Client(Bob).Received<net::PingBroadcast>().size(), 2U);
}

TEST(MatchFlowTest, AChargedSkillGrowsWhileItsButtonIsHeld) {
  constexpr uint16_t Bullseye = 2604;
  Match match({.Parties = {{Ann}, {Bob}}});
  match.Client(Ann).ChooseClass(Bow);
  match.RunUntil(MatchTimeState::MatchStart);
  match.PlaceBeside(Ann, Bob);
  match.Run(15);  // until the cooldowns of the new weapon have ended
  net::SkillCommandRequest press;
  press.SkillId = Bullseye;
  press.Sequence = 4;
  match.Client(Ann).Send(GameplayId(net::Gameplay::MessageId::SkillStartComboRequest), press);
  match.Client(Ann).Send(GameplayId(net::Gameplay::MessageId::SkillChargeRequest), press);
  // Waiting for this broadcast makes sure that the server knows of the charge before the time of
  // holding begins.
  match.Client(Bob).Await<net::SkillCommandBroadcast>(
      GameplayId(net::Gameplay::MessageId::SkillChargeBroadcast));
  match.Run(0.5);
  match.Client(Ann).Attack(Bob, 4);
  const auto shot = match.Client(Bob).Await<net::SkillCommandBroadcast>();
  EXPECT_EQ(shot.SkillId, Bullseye);
  EXPECT_GT(shot.ChargeRatio->PhysicalAttackChargeRatio, 0);
  // The direction in which Ann looks, because the request contains none.
  EXPECT_GT(shot.Direction->Z, 0.9F);

  match.Run(1.5);
  // This release has no press before it, so it must not shoot again: the count of 1 is the first
  // shot.
  match.Client(Ann).Attack(Bob, 4);
  match.Run(0.2);
  EXPECT_EQ(match.Client(Bob).Received<net::SkillCommandBroadcast>().size(), 1U);
}

}  // namespace
}  // namespace battle
