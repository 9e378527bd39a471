#include <gmock/gmock.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>

#include "../Fighter.h"
#include "../Match.h"
#include "engine/device/Files.h"

namespace battle {
namespace {

// The party size, and the seed.
class WholeMatchTest : public testing::TestWithParam<std::tuple<int, int>> {};

TEST_P(WholeMatchTest, RanksEveryPlayerOnce) {
  constexpr int32_t Players = 12;
  const auto [partySize, seed] = GetParam();
  MatchOptions options{.Bots = 12, .IsOnSchoolGrounds = true, .Seed = seed};
  for (int32_t userId = 1; userId <= Players; ++userId) {
    if ((userId - 1) % partySize == 0) options.Parties.emplace_back();
    options.Parties.back().push_back(userId);
  }
  Match match(options);
  for (int32_t userId = 1; userId <= Players; ++userId) {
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

  // The ranks run from the last upwards. Only the winner, and bots who outlast all players, still
  // live.
  std::set<int32_t> ranks;
  for (const auto& entry : match.Server().Parties.Players()) {
    const net::PartyGameData& party = *entry.second;
    EXPECT_TRUE(party.Rank == 0 || ranks.insert(party.Rank).second);
    for (const auto& member : party.UserGameDataList) {
      EXPECT_TRUE(party.Rank <= 1 || match.Actor(member->Data->UserId).GetIsDead());
      EXPECT_TRUE(party.Rank > 0 || member->Data->IsBot);
    }
  }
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
    damage += results[0].Data->ResultList[0]->PvpDamage;
  }
  EXPECT_GT(damage, 0);
}

INSTANTIATE_TEST_SUITE_P(Seeds, WholeMatchTest,
                         testing::Combine(testing::Values(1, 2, 4), testing::Range(1, 5)));

// The game's tables, with a drop after a second and a zone that closes at once.
std::string WriteShortTables() {
  std::string folder = testing::TempDir() + "short-XXXXXX";
  folder = mkdtemp(folder.data());
  std::filesystem::copy("content/MasterData", folder + "/MasterData",
                        std::filesystem::copy_options::recursive);
  const auto change = [&](const std::string& table,
                          const std::function<void(nlohmann::json&)>& edit) {
    const std::string path = folder + "/MasterData/" + table + ".json";
    auto rows = nlohmann::json::parse(engine::ReadWholeFile(path).value());
    edit(rows);
    engine::ReplaceFile(path, rows.dump());
  };
  change("GameConfig", [](nlohmann::json& rows) {
    for (const auto& [key, value] : {std::pair("PARACHUTE_DELAY_TIME", "1"),
                                     {"SAFE_ZONE_START_COUNTDOWN", "0"},
                                     {"MAX_BOT_GENERATE", "4"}}) {
      rows.push_back({{"id", 1000 + rows.size()}, {"config_key", key}, {"config_value", value}});
    }
  });
  change("WorldMap", [](nlohmann::json& rows) {
    rows[0]["safe_zones"] = nlohmann::json::parse(R"([{"id": 1, "zone_sequence": 1, "diameter": 1,
        "countdown_duration": 1, "shrinking_duration": 1, "damage": 5000, "damage_interval": 1}])");
  });
  return folder;
}

TEST(RealProcessTest, PlaysAMatchOverTheRealNetwork) {
  const std::string tables = WriteShortTables();
  const peer::WebPeer web("peers/web/content", 0, tables);
  engine::Application outside;
  const engine::Application::Scope scope(outside);
  peer::SupervisorPeer supervisor(peer::LaunchProcesses(
      std::filesystem::read_symlink("/proc/self/exe").parent_path() / "royale",
      {"-package", "packages/server", "-metadataurl", web.Address() + "/masterdata", "-apiurl",
       web.Address()}));

  std::vector<std::unique_ptr<ScriptedClient>> clients;
  const auto runUntil = [&](const std::function<bool()>& condition) {
    for (int frame = 0; frame < 6000 && !condition(); ++frame) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      outside.Step(0.01);
      supervisor.Update();
      for (const auto& client : clients) client->Update();
    }
    return condition();
  };
  uint16_t port = 0;
  std::optional<int> exitCode;
  std::vector<int32_t> credited;
  supervisor.Order({.Parties = {peer::SupervisorPeer::MakeParty(1, {Ann}),
                                peer::SupervisorPeer::MakeParty(2, {Bob})},
                    .CountdownTime = 1,
                    .OnReady = [&](uint16_t ready) { port = ready; },
                    .OnResult = [&](const auto& result) { credited.push_back(result.UserId); },
                    .OnEnded = [&](int code) { exitCode = code; }});
  ASSERT_TRUE(runUntil([&] { return port != 0 || exitCode; }));
  for (const int32_t userId : {Ann, Bob}) {
    ScriptedClient& client = *clients.emplace_back(
        std::make_unique<ScriptedClient>(userId, "", outside, nullptr, runUntil));
    client.Connect(port);
    ASSERT_TRUE(runUntil([&] { return client.IsConnected(); }));
    client.Register(userId);
    client.ConfirmReady();
  }
  EXPECT_NE(clients[0]->Await<net::ResultBroadcast>().Data->Ranking,
            clients[1]->Await<net::ResultBroadcast>().Data->Ranking);
  runUntil([&] { return exitCode.has_value(); });
  EXPECT_EQ(exitCode, 0);
  EXPECT_THAT(credited, testing::UnorderedElementsAre(Ann, Bob));
  EXPECT_EQ(web.Results().size(), 1U);
  std::filesystem::remove_all(tables);
}

}  // namespace
}  // namespace battle
