/*
 * Plays matches from the choice of classes to the exit of the server and compares what the server,
 * the uploaded results and the clients say about the outcome. The parameterised test steps a Match
 * by hand, with a round of fighting in each step, and checks the ranks only after the exit. The
 * other test runs a ServerProcess on changed tables, where the zone brings the match to its end.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>
#include <set>

#include "../Fighter.h"
#include "../Match.h"
#include "../ServerProcess.h"

namespace battle {
namespace {

// The parameters are the size of the parties and the random seed.
class WholeMatchTest : public testing::TestWithParam<std::tuple<int, int>> {};

TEST_P(WholeMatchTest, RanksEveryPlayerOnce) {
  constexpr int32_t Players = 12;
  const auto [partySize, seed] = GetParam();
  MatchOptions options{.Bots = 12, .IsOnSchoolGrounds = true, .Seed = seed};
  for (int32_t userId = 1; userId <= Players; ++userId) {
    // Ids fill the parties in order: with a party size of 4, users 1, 5 and 9 each open a new one.
    if ((userId - 1) % partySize == 0) options.Parties.emplace_back();
    options.Parties.back().push_back(userId);
  }
  Match match(options);
  for (int32_t userId = 1; userId <= Players; ++userId) {
    // The products differ by at most 33, which is less than 37, so no two players choose the same
    // class. User 1 with seed 1 gets 105.
    match.Client(userId).ChooseClass(101 + (userId * 3 + seed) % 37);
  }
  match.RunUntil(net::MatchTimeState::MatchStart);
  const server::MatchData& data = match.Server().Data;
  while (data.TimeState != net::MatchTimeState::MatchEnd && data.MatchTime < 900) {
    for (int32_t userId = 1; userId <= Players; ++userId) Fight(match, userId, 25);
    match.Run(0.3);
  }
  match.RunUntilExit();
  ASSERT_EQ(match.ExitCode, 0);

  // The ranks are complete, starting from the last. The only survivors are the winner and bots that
  // have outlived all players.
  std::set<int32_t> ranks;
  for (const auto& entry : match.Server().Parties.Players()) {
    const net::PartyGameData& party = *entry.second;
    // Rank 0 may occur many times, but any other rank only once.
    EXPECT_TRUE(party.Rank == 0 || ranks.insert(party.Rank).second);
    for (const auto& member : party.UserGameDataList) {
      EXPECT_TRUE(party.Rank <= 1 || match.Actor(member->Data->UserId).GetIsDead());
      EXPECT_TRUE(party.Rank > 0 || member->Data->IsBot);
    }
  }
  // If 3 of 10 parties kept rank 0, the other 7 would hold the ranks 4 to 10, and the lowest is 10
  // + 1 - 7 = 4.
  EXPECT_EQ(*ranks.begin(), match.Server().Parties.Players().Count() + 1 - int(ranks.size()));

  ASSERT_EQ(match.Web.Results().size(), 1U);
  const auto uploaded = nlohmann::json::parse(match.Web.Results()[0]).at("players");
  ASSERT_EQ(uploaded.size(), std::size_t(Players));
  EXPECT_EQ(match.Results.size(), std::size_t(Players));
  int32_t damage = 0;
  for (const auto& player : uploaded) {
    const auto results = match.Client(player.at("id")).Received<net::ResultBroadcast>();
    ASSERT_EQ(results.size(), 1U) << player;
    EXPECT_EQ(results[0].Data->Ranking, player.at("team_rank"));
    // Only the sum has to be positive, because a single player may deal no damage.
    damage += results[0].Data->ResultList[0]->PvpDamage;
  }
  EXPECT_GT(damage, 0);
}

// Range leaves out its end, so the seeds are 1 to 4 and the suite plays 12 matches.
INSTANTIATE_TEST_SUITE_P(Seeds, WholeMatchTest,
                         testing::Combine(testing::Values(1, 2, 4), testing::Range(1, 5)));

TEST(RealProcessTest, PlaysAMatchOverTheRealNetwork) {
  // The drop begins after a second, and the zone closes at once.
  ChangedTables tables;
  tables.Configure("PARACHUTE_DELAY_TIME", "1");
  tables.Configure("SAFE_ZONE_START_COUNTDOWN", "0");
  tables.Configure("MAX_BOT_GENERATE", "4");
  tables.SetOnMap("safe_zones",
                  nlohmann::json::parse(R"([{"id": 1, "zone_sequence": 1, "diameter": 1,
      "countdown_duration": 1, "shrinking_duration": 1, "damage": 5000, "damage_interval": 1}])"));

  ServerProcess server(tables, {Ann, Bob});
  EXPECT_NE(server.Client(Ann).Await<net::ResultBroadcast>().Data->Ranking,
            server.Client(Bob).Await<net::ResultBroadcast>().Data->Ranking);
  server.RunUntil([&] { return server.ExitCode.has_value(); });
  EXPECT_EQ(server.ExitCode, 0);
  EXPECT_THAT(server.Credited, testing::UnorderedElementsAre(Ann, Bob));
  EXPECT_EQ(server.Web.Results().size(), 1U);
}

}  // namespace
}  // namespace battle
