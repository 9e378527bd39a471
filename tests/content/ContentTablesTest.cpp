/*
 * Starts a web peer, downloads the tables from it through the game's own DatabaseSystem and looks
 * for rows that lead nowhere. Load fills m_Tables for one language, and the tests then read the
 * rows as plain JSON. The check methods add what they find to m_Problems, as does the handler for
 * logged errors, so one run can list many mistakes. The reference test compares that string with
 * an empty one after each language and then clears it.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <thread>

#include "../../peers/web/MasterData.h"
#include "../../peers/web/TableLinks.h"
#include "../../peers/web/WebPeer.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/DatabaseSystem.h"
#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "engine/reflect/Class.h"
#include "engine/reflect/Enum.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "net/protocol/gameplay/StatisticRecords.h"

namespace boot {
namespace {

using engine::Format;
using Json = nlohmann::json;

// The class of the assets in the column "asset_path", by table. For some tables it depends on the
// type of the row.
const std::map<std::string, std::string> AssetClasses = {
    {"Achievement", "AchievementTopicObject"},
    {"BehaviorRank", "VornBehaviorRankObject"},
    {"Character", "VornActorBaseObject"},
    {"CharacterClass", "VornActorCharacterObject"},
    {"CharacterMonster", "VornActorMonsterObject"},
    {"CharacterSubClass", "VornActorCharacterObject"},
    {"Emote", "ChatEmoteObject"},
    {"Emoticon", "ChatEmotionObject"},
    {"GachaponCard", "VornGachaObject"},
    {"GachaponFashion", "VornGachaObject"},
    {"GachaponMaterial", "VornGachaObject"},
    {"RankTier", "VornLeaderBoardObject"},
    {"Skill", "VornSkillObject"},
    {"SkillEnhance", "VornSkillObject"},
    {"Text", "ChatPresetObject"},
    {"WorldMap", "VornWorldMapObject"},
};
const std::string OtherAssetClass = "VornActorItemObject";

// A string comes back without quotes, other values as JSON: 12 becomes "12" and null becomes
// "null". In CheckAssets, therefore, only an empty string means that there is no asset.
std::string Text(const Json& value) {
  return value.is_string() ? value.get<std::string>() : value.dump();
}

class ContentTablesTest : public testing::Test {
 protected:
  ContentTablesTest() {
    // If the asset refers to others that are missing, loading it logs an error.
    auto& log = engine::Local<engine::Log>();
    log.PrintsToConsole = false;
    log.Written.Add(this, [this](const engine::LogEntry& entry) {
      if (entry.Kind == engine::LogKind::Error) m_Problems += entry.Text + "\n";
    });
  }
  // Steps the game until the routine ends, but at most 10,000 times, which takes at least a second
  // of sleep. It does not tell whether the routine has ended, so the callers look at the result.
  void Finish(const engine::RoutineHandle& routine) {
    for (int i = 0; i < 10'000 && routine.IsRunning(); ++i) {
      m_Application.Step(0.001);
      std::this_thread::sleep_for(std::chrono::microseconds(100));
    }
  }
  // Loads all tables as a player with this language gets them.
  void Load(const std::string& language) {
    const auto config = engine::New<data::DatabaseConfig>();
    config->VersionFileName = "version.json";
    config->Url = m_Peer.Address() + "/masterdata";
    const auto database = engine::Object::Create("Services")->AddComponent<data::DatabaseSystem>();
    database->Init(config);
    Finish(database->StartRoutine(database->LoadServerVersionFile()));
    ASSERT_TRUE(database->ServerVersionDict);
    for (const auto& [name, version] : database->ServerVersionDict) {
      // Drops the rows of the previous language. If the callback is not called, the null stays and
      // the check for an array fails instead of passing with old rows.
      m_Tables[name] = nullptr;
      Finish(database->StartRoutine(database->LoadJsonFromServer(
          name, {}, language, [this, name = name](const std::string& text, const std::string&) {
            m_Tables[name] = Json::parse(text);
          })));
      ASSERT_TRUE(m_Tables[name].is_array()) << name;
    }
  }

  // Adds a line such as "Item 12, name: ...". A row without an id shows null in its place.
  void Report(const std::string& table, const Json& row, const std::string& column,
              const std::string& problem) {
    m_Problems +=
        Format("{0} {1}, {2}: {3}\n", table, Text(row.value("id", Json())), column, problem);
  }

  // Takes each column whose name contains asset_path, with whatever stands before or after it.
  // Nested rows are not searched.
  void CheckAssets(const std::string& table, const Json& row) {
    for (const auto& [key, value] : row.items()) {
      const bool isAsset = key.find("asset_path") != std::string::npos;
      if (isAsset && !Text(value).empty()) CheckAsset(table, row, key);
    }
  }

  // Checks the texts for players. Thai letters begin with the bytes E0 B8 or E0 B9.
  void CheckIsThai(const std::string& table, const Json& row) {
    static const std::set<std::string> unseen = {"EffectCancel", "MonsterState", "ReferenceObject"};
    // Three small Latin letters in a row count as English, so "HP" and "Lv" pass. A text with Thai
    // letters passes too, whatever English words it contains.
    static const std::regex english("[a-z]{3}"), thai("\xe0[\xb8\xb9]");
    if (unseen.contains(table)) return;
    if (table == "Mode") {
      if (std::regex_search(row.value("name", std::string()), english)) return;
      return Report(table, row, "name", "the game reads it as the match type, in English");
    }
    // A missing column reads as an empty text, which passes.
    for (const char* column :
         {"name", "container_name", "color_name", "title", "ticket_name", "localize_value"}) {
      const std::string text = row.value(column, std::string());
      if (std::regex_search(text, english) && !std::regex_search(text, thai)) {
        Report(table, row, column, "\"" + text + "\" is not in Thai");
      }
    }
  }

  void CheckAsset(const std::string& table, const Json& row, const std::string& column) {
    const std::string path = Text(row[column]);
    if (path.starts_with("http")) return;
    // In these two tables the type of the row replaces the table name: a QuickChatMessage of type
    // "Text" has to be a ChatPresetObject.
    const bool isByType = table == "QuickChatMessage" || table == "GachaponContainer";
    const auto other = AssetClasses.find(isByType ? Text(row["type"]) : table);
    const std::string name = other == AssetClasses.end() ? OtherAssetClass : other->second;
    const engine::Class* wanted = engine::Class::Find(name);
    std::string problem;
    if (wanted == nullptr) {
      Report(table, row, column, "there is no class " + name);
    } else if (!engine::Assets::Current().Load(path, wanted->Type(), problem)) {
      // A load that fails without giving a reason is reported as a missing file.
      Report(table, row, column, problem.empty() ? "there is no " + path : problem);
    } else {
      CheckPictures(path + ".xml");
    }
  }
  // Without a display, missing pictures cause no error, so they are checked here.
  void CheckPictures(const std::string& file) {
    std::string text;
    engine::Assets::Current().ReadFile(file, text);
    static const std::regex picture("\"(Picture/[^\"]+)\"");
    for (std::sregex_iterator next(text.begin(), text.end(), picture), end; next != end; ++next) {
      const std::string path = (*next)[1];
      if (!engine::Assets::Current().Exists(path))
        m_Problems += file + ": there is no " + path + "\n";
    }
  }

  // The scope refers to the application and so has to be declared after it. Members are built in
  // this order and destroyed in reverse.
  engine::Application m_Application{{.ContentFolders = {"content"}}};
  engine::Application::Scope m_Scope{m_Application};
  peer::WebPeer m_Peer{"peers/web/content"};
  std::map<std::string, Json> m_Tables;
  std::string m_Problems;
};

TEST_F(ContentTablesTest, EveryReferenceLeadsSomewhere) {
  EXPECT_EQ(peer::FindBrokenLinks(peer::PublishMasterData("content/MasterData")), "");
  for (const char* language : {"en", "th"}) {
    Load(language);
    for (const auto& [table, rows] : m_Tables) {
      for (const Json& row : rows) {
        CheckAssets(table, row);
        // The loop variable is a plain pointer, so one side has to be a std::string for the
        // characters to be compared.
        if (language == std::string("th")) CheckIsThai(table, row);
      }
    }
    EXPECT_EQ(m_Problems, "") << "in " << language;
    // Otherwise the English problems would be reported again under Thai.
    m_Problems.clear();
  }
}

// What players own outside of matches is bought, drawn, dropped or won.
TEST_F(ContentTablesTest, EverythingThatCanBeOwnedCanBeGot) {
  Load("en");
  std::set<std::pair<bool, Json>> found;  // whether it is equipment, and its id
  // Collects the ids from one source of goods. An item and a piece of equipment may have the same
  // number, so the flag keeps them apart: a row with "Card" and 7 adds {true, 7}, which does not
  // prove that item 7 can be got.
  const auto add = [&](const char* table, const char* kind, const char* id) {
    for (const Json& row : m_Tables[table]) {
      const std::string group = Text(row.value(kind, Json()));
      found.emplace(group == "Equipment" || group == "Card", row.value(id, Json()));
    }
  };
  add("PackageDetail", "product_reference_object", "product_reference_id");
  add("GachaponPoolData", "object_type", "object_id");
  add("RewardDetail", "reward_object", "reward_key_value");
  add("MonsterReward", "reward_object", "reward_id");
  constexpr int CardPack = 2, MaterialBag = 3;
  for (const Json& ticket : m_Tables["GachaponContainerTicket"]) {
    const int pack = ticket["container_id"];  // the shop also sells packs as tickets for later
    if (pack == CardPack || pack == MaterialBag) found.emplace(false, ticket["object_id"]);
  }
  for (const Json& item : m_Tables["Item"]) {
    if (item["type"] != "Usable") EXPECT_TRUE(found.contains({false, item["id"]})) << item;
  }
  for (const Json& piece : m_Tables["Equipment"]) {
    if (piece.value("type", "") == "Card")
      EXPECT_TRUE(found.contains({true, piece["id"]})) << piece;
  }
}

TEST_F(ContentTablesTest, EveryFileChangesATable) {
  Load("en");
  for (const std::string& path : engine::Assets::Current().List("MasterData")) {
    // Takes what follows the last slash, so MasterData/th/Localization belongs to the table
    // Localization.
    const std::string table = path.substr(path.rfind('/') + 1);
    EXPECT_TRUE(m_Tables.contains(table)) << path;
    std::string text;
    ASSERT_TRUE(engine::Assets::Current().ReadFile(path + ".json", text)) << path;
    for (const Json& row : Json::parse(text)) {
      // Only the id is compared, not the other columns. Rows without an id are passed over.
      const auto isIt = [&](const Json& each) { return each["id"] == row["id"]; };
      if (row.contains("id"))
        EXPECT_TRUE(std::ranges::any_of(m_Tables[table], isIt)) << path << row;
    }
  }
}

TEST_F(ContentTablesTest, EveryUpgradeNamesTheNumbersThatChange) {
  // "1.5% for 3 s" gives "1.5%" and "3". The percent sign belongs to the match, so 5 and 5%
  // differ.
  static const std::regex number("[0-9]+(\\.[0-9]+)?%?");
  const auto numbersOf = [](const Json& level, const char* column) {
    const std::string text = level.value(column, std::string());
    return std::vector<std::string>(std::sregex_token_iterator(text.begin(), text.end(), number),
                                    {});
  };
  // The numbers of each skill level, by its id. try_emplace stores them in the English round and
  // returns the stored ones in the Thai round. A multiset ignores their order, since another
  // language may build the sentence differently.
  std::map<int32_t, std::multiset<std::string>> english;
  for (const char* language : {"en", "th"}) {
    Load(language);
    int32_t compared = 0;
    for (const Json& skill : m_Tables["Skill"]) {
      const Json& levels = skill["skill_levels"];
      // Written with i + 1 because size() - 1 would wrap around for an empty list.
      for (std::size_t i = 0; i + 1 < levels.size(); ++i) {
        SCOPED_TRACE(levels[i].dump());
        const auto now = numbersOf(levels[i], "full_description");
        const std::multiset<std::string> numbers(now.begin(), now.end());
        EXPECT_EQ(numbers, english.try_emplace(levels[i]["id"], numbers).first->second);
        const auto next = numbersOf(levels[i + 1], "full_description");
        const auto named = numbersOf(levels[i], "upgrade_description");
        ASSERT_EQ(now.size(), next.size());
        for (std::size_t place = 0; place < now.size(); ++place, ++compared) {
          // If a level says "100 damage for 5 s" and the next one "120 damage for 5 s", the
          // upgrade text has to name 120 but need not name 5.
          if (now[place] != next[place]) EXPECT_THAT(named, testing::Contains(next[place]));
        }
        // The other direction: a number that the next level lacks, such as the old 100, may not be
        // named.
        for (const std::string& each : named) EXPECT_THAT(next, testing::Contains(each));
      }
    }
    // Keeps the test from passing without comparing much, for example if a column were renamed and
    // its texts read as empty.
    EXPECT_GT(compared, 200) << language;
  }
}

TEST_F(ContentTablesTest, EveryAchievementCountsSomething) {
  Load("en");
  for (const Json& row : m_Tables["Achievement"]) {
    const std::string action = row["action_key"];
    EXPECT_TRUE(engine::ParseEnum<net::StatActionKey>(action, false)) << "nobody counts " << action;
  }
}

}  // namespace
}  // namespace boot
