/*
 * Asks web peers over real HTTP for files, tables and match results, and checks the published
 * tables directly as well. Tests write their input below m_Folder with Write(), and Ask() sends a
 * request and waits for its end. Tables pass through PublishMasterData(), which returns file names
 * with their texts; FindBrokenLinks() and FindChangeWithinTerm() then judge that result and give
 * an empty text if they find nothing. A reader needs version.json first, because the version in it
 * is part of the path of a table.
 */
#include "../../peers/web/MasterData.h"
#include "../../peers/web/TableLinks.h"
#include "../../peers/web/WebPeer.h"

#include <gmock/gmock.h>

#include <httplib.h>
#include <ctime>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <regex>

#include "../engine/content/ContentTest.h"
#include "engine/device/Files.h"
#include "engine/http/HttpRequest.h"

namespace peer {
namespace {

using engine::HttpRequest;

class WebPeerTest : public engine::ContentTest {
 protected:
  std::shared_ptr<HttpRequest> Ask(engine::HttpCall call) {
    // A bare path goes to m_Peer. Tests that build a peer of their own pass its full address.
    if (call.Address.starts_with('/')) call.Address = m_Peer.Address() + call.Address;
    const std::shared_ptr<HttpRequest> request = HttpRequest::Send(std::move(call));
    WaitFor([&] { return request->IsDone(); });
    return request;
  }

  WebPeer m_Peer{m_Folder + "/web"};
};

TEST_F(WebPeerTest, HandsOutTheFilesOfItsFolderOnly) {
  Write("web/masterdata/version.json", "{}");
  Write("secret", "!");
  EXPECT_EQ(Ask({"/masterdata/version.json"})->Bytes(), "{}");
  // These are a missing file, a folder, and two ways to climb out of the folder with escaped
  // signs: %2e is a dot and %2f a slash. The file "secret" does exist one level up, so a 404 shows
  // that the climb was refused.
  for (const char* path : {"/none", "/masterdata", "/%2e%2e/secret", "/a/..%2f../secret"}) {
    EXPECT_EQ(Ask({path})->Status(), 404) << path;
  }
}

TEST_F(WebPeerTest, AFolderWithBannersSwitchesThemOnInTheGame) {
  const auto settings = [&] {
    const WebPeer peer(m_Folder + "/web");
    const auto versions =
        nlohmann::json::parse(Ask({peer.Address() + "/masterdata/version.json"})->Text());
    const std::string version = versions["GameConfig"];
    return Ask({peer.Address() + "/masterdata/" + version + "/en/GameConfig.json"})->Text();
  };
  EXPECT_THAT(settings(), testing::Not(testing::HasSubstr("IS_ENABLE_ADS")));
  Write("web/ads.json", "{}");
  EXPECT_THAT(settings(), testing::HasSubstr("/ads.json\""));
}

TEST_F(WebPeerTest, InterruptedDownloadsContinueUnlessTheFileHasChanged) {
  Write("web/patch", "0123456789");
  const std::string file = m_Folder + "/download";
  // Cuts the answers for /patch after 4 bytes. The 10 bytes then need at least three requests, 4 +
  // 4 + 2, of which two break. Lost bytes have to be fetched again and can add more breaks, hence
  // the limit of 20.
  m_Peer.Make({.Path = "/patch", .CutAt = 4});
  int breaks = 0;
  while (Ask({.Address = "/patch", .File = file})->HasNetworkError()) {
    // The last bytes that the server sent may have been lost.
    EXPECT_THAT("0123456789",
                testing::StartsWith(engine::ReadWholeFile(file + ".part").value_or("")));
    ASSERT_LT(++breaks, 20);
  }
  EXPECT_GE(breaks, 2);
  EXPECT_EQ(engine::ReadWholeFile(file), "0123456789");

  // This download breaks off in the old file, and then the file changes. Status 200 stands for a
  // whole file and 206 for a part, so the download has to begin again instead of adding new bytes
  // to old ones.
  EXPECT_TRUE(Ask({.Address = "/patch", .File = file})->HasNetworkError());
  Write("web/patch", "abcdefghij");
  m_Peer.Make({});
  EXPECT_EQ(Ask({.Address = "/patch", .File = file})->Status(), 200);
  EXPECT_EQ(engine::ReadWholeFile(file), "abcdefghij");
}

TEST_F(WebPeerTest, SimulatesDelaysAndErrors) {
  Write("web/a/file", "a");
  Write("web/b", "b");
  m_Peer.Make({.Path = "/a", .Status = 503});
  EXPECT_EQ(Ask({"/a/file"})->Status(), 503);
  EXPECT_EQ(Ask({"/b"})->Status(), 200);
  // Without a path this applies to /b too. The answer takes 300 ms and the client gives up after
  // 100.
  m_Peer.Make({.DelayMilliseconds = 300});
  EXPECT_TRUE(Ask({.Address = "/b", .TimeoutSeconds = 0.1})->HasNetworkError());
}

TEST_F(WebPeerTest, PublishesTablesInEachLanguageWithVersionsThatFollowThem) {
  const WebPeer peer(m_Folder + "/web", 0, m_Folder + "/content");
  const auto get = [&](const std::string& path) {
    return nlohmann::json::parse(Ask({peer.Address() + "/masterdata/" + path})->Bytes());
  };
  const auto row = [&](const std::string& language, const std::string& table) {
    const std::string version = get("version.json").at(table);
    return get(version + "/" + language + "/" + table + ".json").at(0);
  };
  Write("content/MasterData/Skill.json",
        R"([{"id": 7, "name": "Jump", "skill_levels": [{"id": 71}]}])");
  Write("content/MasterData/Equipment.json", R"([{"id": 1, "skills": [7, 8]}])");
  Write("content/MasterData/th/Skill.json", R"([{"id": 7, "name": "กระโดด"}])");
  Write("content/MasterData/th/SkillLevel.json", R"([{"id": 71, "full_description": "สูง"}])");
  const nlohmann::json versions = get("version.json");
  EXPECT_EQ(row("en", "Skill")["name"], "Jump");
  EXPECT_EQ(row("en", "SkillLevel"), nlohmann::json({{"id", 71}}));
  // The ids in Equipment become whole skill rows, in Thai and with their levels. Skill 8 has no
  // row and keeps just its id. dump() sorts the keys, so the text can be compared exactly.
  EXPECT_EQ(row("th", "Equipment").dump(),
            R"({"id":1,"skills":[{"id":7,"name":"กระโดด","skill_levels":)"
            R"([{"full_description":"สูง","id":71}]},{"id":8}]})");

  Write("content/MasterData/th/Skill.json", "[]");
  const nlohmann::json changed = get("version.json");
  // The file of Equipment is the same, but its published rows contain the name of the skill, so
  // its version has to change with Skill.
  EXPECT_NE(changed["Equipment"], versions["Equipment"]);
  EXPECT_EQ(changed["Item"], versions["Item"]);
  // A client that has read the old versions can still load those tables.
  EXPECT_EQ(get(versions["Skill"].get<std::string>() + "/th/Skill.json")[0]["name"], "กระโดด");

  Write("content/MasterData/Item.json", R"({"id": 1})");
  EXPECT_EQ(Ask({peer.Address() + "/masterdata/version.json"})->Status(), 500);
}

TEST_F(WebPeerTest, ATypingErrorInATableIsNamedAndNothingIsPublished) {
  const std::string tables = m_Folder + "/content/MasterData";
  const auto problem = [&] {
    try {
      PublishMasterData(tables);
    } catch (const std::exception& error) {
      return std::string(error.what());
    }
    return std::string();
  };
  struct Case {
    const char *File, *Row, *Problem;
  };
  // Each Row goes behind the id 8 of a single record. Positions count from 0, so
  // equipment_levels[1] is the second level. "1O0" has the letter O in the middle and "1 617" a
  // space; both must be refused and not read as the 1 in front.
  const Case cases[] = {
      {"Equipment", R"("equipment_levels": [{"id": 1}, {"id": 2, "hp": "1 617"}])",
       R"(equipment_levels[1].hp is "1 617", which is not a whole number that fits)"},
      {"Equipment", R"("equipment_levels": "1")",
       R"(equipment_levels is "1", which is not a list)"},
      {"Equipment", R"("name": "Ruler", "skils": [3])", "there is no column skils"},
      {"Skill", R"("area_type": "Circel")", R"(area_type is "Circel", which is not AreaType)"},
      {"Skill", R"("area_type": null)", R"(area_type is "null", which is not AreaType)"},
      {"Equipment", R"("equipment_levels": [null])",
       R"(equipment_levels[0] is "null", which is not a record)"},
      {"th/Skill", R"("nmae": "ฟัน")", "there is no column nmae"},
      {"GameConfig", R"("config_key": "REVIVE_PH", "config_value": "1")",
       "there is no setting REVIVE_PH"},
      {"GameConfig", R"("config_key": "REVIVE_HP", "config_value": "1O0")",
       R"("1O0" for REVIVE_HP is not a whole number that fits)"},
  };
  for (const auto& [file, row, text] : cases) {
    const std::string name = engine::Format("content/MasterData/{0}.json", file);
    Write(name, engine::Format(R"([{"id": 8, {0}}])", row));
    EXPECT_EQ(problem(), engine::Format("{0}/{1}.json, row 8: {2}", tables, file, text));
    // Empties the table, because an error left in it could be reported instead of the next one.
    Write(name, "[]");
  }
  EXPECT_EQ(problem(), "");
}

TEST_F(WebPeerTest, NamesMissingRowsNegativePricesAndListsFromWhichNothingCanBeDrawn) {
  const std::string tables = m_Folder + "/content/MasterData";
  std::filesystem::create_directories(tables);
  std::filesystem::copy("content/MasterData", tables, std::filesystem::copy_options::recursive);
  // From is a regular expression and To its replacement. The group is written as $01, with two
  // digits, where digits follow: $011999 is group 1 and then 1999. A dot does not match a line
  // break, so the patterns with .* stay within one line of the table.
  const struct {
    const char *Table, *From, *To, *Problem;
  } cases[] = {
      {"Reward", R"((3101,.*"reward_key_value": )1101)", "$011999",
       "RewardDetail 2, reward_key_value: there is no Item 1999\n"},
      {"Reward", R"((3001,.*"sub_group": .)Leg)", "$01Tail",
       "RewardItemGroup 6, sub_group: nobody can wear this in a match\n"},
      {"GameConfig", R"((TUTORIAL_MONSTER_ID_LIST.*\[)[0-9]+)", "$01999",
       "there is no CharacterMonster 999\n"},
      {"GameConfig", R"((CURRENT_SEASON.*: ).1.)", "$0199", "there is no GameSeason 99\n"},
      {"GachaponContainerPool", R"(("container_id": 1,.*"pool_percent": )[0-9.]+)", "$010",
       "GachaponContainerPool: every pool_percent is 0 for container_id 1 and slot_number 1\n"},
      {"GachaponContainerPool", R"("is_garantee_count": true)", R"("is_garantee_count": false)",
       "GachaponContainer 1, garantee_count: there is no GachaponContainerPool for this\n"},
      {"Item", R"(("id": 1001,.*"buying_price": ))", "$1-",
       "Item 1001, buying_price: this cannot be negative\n"},
      {"Skill", R"("id": [0-9]+, ("skill_id"))", "$1", "SkillLevel null, id: there are several\n"},
  };
  for (const auto& [table, from, to, problem] : cases) {
    const std::string name = engine::Format("content/MasterData/{0}.json", table);
    const std::string before = *engine::ReadWholeFile(m_Folder + "/" + name);
    // The tables must be without problems before each change, so that the problem found next comes
    // from it.
    EXPECT_EQ(FindBrokenLinks(PublishMasterData(tables)), "");
    Write(name, std::regex_replace(before, std::regex(from), to));
    EXPECT_THAT(FindBrokenLinks(PublishMasterData(tables)), testing::EndsWith(problem));
    Write(name, before);
  }
}

TEST_F(WebPeerTest, TheSchoolPassOnlyChangesWithTheTerm) {
  const std::string tables = m_Folder + "/content/MasterData", published = m_Folder + "/published";
  std::filesystem::create_directories(m_Folder + "/content");
  std::filesystem::copy("content/MasterData", tables, std::filesystem::copy_options::recursive);
  const auto before = PublishMasterData(tables);
  // Nothing has been published yet, so there is nothing to compare with.
  EXPECT_EQ(FindChangeWithinTerm(before, published), "");
  for (const auto& [file, text] : before) Write("published/" + file, text);
  const auto edit = [&](const std::string& file, const std::string& from, const std::string& to) {
    const std::string text = *engine::ReadWholeFile(m_Folder + "/" + file);
    Write(file, std::regex_replace(text, std::regex(from), to));
  };
  edit("content/MasterData/Package.json", "\"price\": [0-9]+", "\"price\": 7");
  EXPECT_EQ(FindChangeWithinTerm(PublishMasterData(tables), published), "");
  edit("content/MasterData/SchoolPassDetail.json", "\"xp\": 350,", "\"xp\": 351,");
  EXPECT_THAT(FindChangeWithinTerm(PublishMasterData(tables), published),
              testing::StartsWith("SchoolPassDetail has changed"));

  // A start date in another century makes this a different term, and the changed xp from above is
  // then accepted.
  edit("content/MasterData/GameSeason.json", "\"start_date\": \"20", "\"start_date\": \"19");
  EXPECT_EQ(FindChangeWithinTerm(PublishMasterData(tables), published), "");
}

TEST_F(WebPeerTest, SeasonsArePublishedAsWrittenAndOnlyTheStandInMovesThemToToday) {
  Write("content/MasterData/GameSeason.json",
        R"([{"id": 1, "end_date": "2001-11-30 23:59:59", "is_active": true}])");
  // Takes the way to read a file as an argument, so the same steps work on the published map and
  // over HTTP.
  const auto endOfSeason = [](const auto& read) {
    const std::string version = nlohmann::json::parse(read("version.json"))["GameSeason"];
    const auto seasons = nlohmann::json::parse(read(version + "/en/GameSeason.json"));
    return seasons[0]["end_date"].template get<std::string>();
  };
  const auto files = PublishMasterData(m_Folder + "/content/MasterData");
  EXPECT_EQ(endOfSeason([&](const std::string& file) { return files.at(file); }),
            "2001-11-30 23:59:59");
  const WebPeer peer(m_Folder + "/web", 0, m_Folder + "/content");
  // The dates run from the year down to the second with fixed widths, so comparing them as texts
  // compares the times.
  EXPECT_GT(endOfSeason([&](const std::string& file) {
              return Ask({peer.Address() + "/masterdata/" + file})->Text();
            }),
            engine::DateTime::FromUnixSeconds(std::time(nullptr)).ToText());
}

TEST_F(WebPeerTest, KeepsTheResultsOfMatches) {
  const auto send = [&](const std::string& body) {
    return Ask({"/v1/game/result", engine::HttpMethod::Post, {}, body})->Status();
  };
  EXPECT_EQ(send(R"({"players": [{"id": 7}]})"), 200);
  EXPECT_EQ(send("players"), 400);
  EXPECT_EQ(send(R"({"players": []})"), 200);
  EXPECT_EQ(Ask({"/v1/game/result"})->Bytes(),
            R"({"count":2,"results":[{"players":[{"id":7}]},{"players":[]}]})");
  // The parameter after skips that many results, while count stays the number of all that are
  // kept. The refused body is not among them.
  EXPECT_EQ(Ask({"/v1/game/result?after=1"})->Bytes(), R"({"count":2,"results":[{"players":[]}]})");
  EXPECT_EQ(Ask({"/v1/game/result?after=9"})->Bytes(), R"({"count":2,"results":[]})");
}

TEST_F(WebPeerTest, APortAtAnotherAddressOfTheMachineIsNotTheBattleServers) {
  // The check passed here answers true for any port, so the address alone decides. Linux lets the
  // loopback device use all addresses that begin with 127, so the second sender needs no setup.
  const WebPeer peer(m_Folder + "/web", 0, "content", [](uint16_t) { return true; });
  for (const auto& [address, status] : {std::pair("127.0.0.1", 200), {"127.0.0.2", 403}}) {
    httplib::Client sender(peer.Address());
    sender.set_interface(address);
    EXPECT_EQ(sender.Post("/v1/game/result", R"({"players": []})", "")->status, status) << address;
  }
}

}  // namespace
}  // namespace peer
