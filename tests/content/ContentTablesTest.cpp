#include <gmock/gmock.h>

#include <chrono>
#include <map>
#include <nlohmann/json.hpp>
#include <regex>
#include <set>
#include <thread>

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

// What the columns refer to. The key is the name of the column, or "Table.column" if one table
// differs. The value is one of these:
// - the name of a table, if the column contains ids
// - a column of another table, if it refers to that instead of the id
// - a column in brackets, if that column tells which table is meant
const std::map<std::string, std::string> Links = {
    {"account_progression_id", "AccountProgression"},
    {"achievement_id", "Achievement"},
    {"activity_detail_id", "ActivityDetail"},
    {"activity_id", "Activity"},
    {"alchemy_id", "AlchemyMain"},
    {"character_class_id", "CharacterClass"},
    {"character_id", "Character"},
    {"charge_currency_id", "VirtualCurrency"},
    {"color_id", "ColorPalette"},
    {"SkillTreeCondition.condition_value", "[condition]"},
    {"container_id", "GachaponContainer"},
    {"currency_code", "VirtualCurrency.code"},
    {"currency_id", "VirtualCurrency"},
    {"daily_login_id", "DailyLogin"},
    {"department_id", "CharacterDepartment"},
    {"effect_id", "Effect"},
    {"equipment_id", "Equipment"},
    {"free_reward_id", "Reward"},
    {"game_season_id", "GameSeason"},
    {"item_id", "Item"},
    {"map_id", "WorldMap"},
    {"QuickChatMessage.message", "Localization.localize_key"},
    {"mode_id", "Mode"},
    {"mode_map_id", "ModeMap"},
    {"monster_id", "CharacterMonster"},
    {"object_id", "[object_type]"},
    {"package_id", "Package"},
    {"param_id", "[param_type]"},
    {"parent_effect_id", "SkillEffect"},
    {"parent_id", "RankTier"},
    {"pool_id", "GachaponPoolData.pool_id"},
    {"premium_reward_id", "Reward"},
    {"product_reference_id", "[product_reference_object]"},
    {"rank_tier_id", "RankTier"},
    {"SpawnPoint.ref_id", "SpawnPoint"},
    {"Skill.ref_value", "Skill"},
    {"AchievementReward.reward_id", "Reward"},
    {"MonsterReward.reward_id", "[reward_object]"},
    {"reward_id", "Reward"},
    {"reward_key_value", "[reward_object]"},
    {"shop_id", "Shop"},
    {"shop_product_id", "ShopProduct"},
    {"skill_enhance_id", "Skill"},
    {"skill_id", "Skill"},
    {"skill_level_id", "SkillLevel"},
    {"skill_tree_id", "SkillTree"},
    {"spawn_key_value", "[spawn_object]"},
    {"sub_class_id", "CharacterSubClass"},
    {"EffectCancel.type_id", "[type]"},
    {"unlock_object_value", "[unlock_object]"},
};

// The table that belongs to each value of a column in brackets. Values that are missing here refer
// to no row.
const std::map<std::string, std::string> Meanings = {
    {"Achievement", "Achievement"},
    {"AlertDrop", "Reward"},
    {"Card", "Equipment"},
    {"Class", "CharacterClass"},
    {"Currency", "VirtualCurrency"},
    {"Equipment", "Equipment"},
    {"Fashion", "Equipment"},
    {"GachaponTicket", "Item"},
    {"Grade", "Grade"},
    {"Item", "Item"},
    {"LootBox", "Reward"},
    {"Material", "Item"},
    {"Monster", "CharacterMonster"},
    {"ObjectColor", "ObjectColor"},
    {"Package", "Package"},
    {"Quest", "Achievement"},
    {"Reward", "Reward"},
    {"Shop", "Shop"},
    {"Skill", "Skill"},
    {"SkillId", "Skill"},
    {"Trap", "Item"},
    {"UseSkill", "Skill"},
    {"VirtualCurrency", "VirtualCurrency"},
    {"Weapon", "Equipment"},
};

// Rows that the program uses by their id.
const std::map<std::string, std::set<int>> NamedRows = {
    {"Activity", {1, 2, 3}},    // survival, combat, exploration
    {"CharacterClass", {5}},    // the class of every new player
    {"DailyLogin", {1, 2, 3}},  // the calendars of successive days, of new players and of the month
    {"Equipment", {101}},       // the weapon of a player without one
    {"Mode", {1, 2, 3}},        // casual, ranked, custom
    {"Reward", {38}},           // the loot of a defeated player
    {"VirtualCurrency", {1, 2, 3, 4}},
};

// Settings that contain the id of a row.
const std::map<std::string, std::string> SettingLinks = {
    {"CURRENT_SEASON", "GameSeason"},
    {"HAIR_FEMAIL_OBJECT_ID_LIST", "ObjectColor"},
    {"HAIR_MAIL_OBJECT_ID_LIST", "ObjectColor"},
    {"CHANGE_SUB_QUEST_BY_CURRENCY", "VirtualCurrency"},
    {"MINIGAME_WEAPON_LIST", "Equipment"},
    {"TUTORIAL_EQUIPMENT_ID_LIST", "Equipment"},
    {"TUTORIAL_ITEM_ID_LIST", "Item"},
    {"TUTORIAL_MONSTER_ID_LIST", "CharacterMonster"},
    {"TUTORIAL_REWARD_ID_LIST", "Reward"},
    {"TUTORIAL_SKILL_ID_LIST", "Skill"},
    {"TUTORIAL_WEAPON_ID_LIST", "Equipment"},
};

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
      m_Tables[name] = nullptr;
      Finish(database->StartRoutine(database->LoadJsonFromServer(
          name, {}, language, [this, name = name](const std::string& text, const std::string&) {
            m_Tables[name] = Json::parse(text);
          })));
      ASSERT_TRUE(m_Tables[name].is_array()) << name;
    }
  }

  void Report(const std::string& table, const Json& row, const std::string& column,
              const std::string& problem) {
    m_Problems +=
        Format("{0} {1}, {2}: {3}\n", table, Text(row.value("id", Json())), column, problem);
  }

  void CheckRow(const std::string& table, const Json& row) {
    const engine::FieldTable& columns = engine::Class::Find(table)->Fields();
    for (const auto& [key, value] : row.items()) {
      const auto isIt = [&key = key](const engine::Field& column) { return column.Key == key; };
      const auto column = std::ranges::find_if(columns.Fields, isIt);
      if (column == columns.Fields.end()) {
        Report(table, row, key, "there is no such column");
      } else if (value.is_array()) {
        CheckParts(table, row, *column);
      } else if (value.is_object()) {
        CheckPart(table, row, key, *column->Type->GetClass(), value);
      } else if (key.find("asset_path") != std::string::npos && !Text(value).empty()) {
        CheckAsset(table, row, key);
      } else {
        CheckLink(table, row, key);
      }
    }
  }

  // Checks the texts for players. Thai letters begin with the bytes E0 B8 or E0 B9.
  void CheckIsThai(const std::string& table, const Json& row) {
    static const std::set<std::string> unseen = {"EffectCancel", "MonsterState", "ReferenceObject"};
    static const std::regex english("[a-z]{3}"), thai("\xe0[\xb8\xb9]");
    if (unseen.contains(table)) return;
    if (table == "Mode") {
      if (std::regex_search(row.value("name", std::string()), english)) return;
      return Report(table, row, "name", "the game reads it as the match type, in English");
    }
    for (const char* column :
         {"name", "container_name", "color_name", "title", "ticket_name", "localize_value"}) {
      const std::string text = row.value(column, std::string());
      if (std::regex_search(text, english) && !std::regex_search(text, thai)) {
        Report(table, row, column, "\"" + text + "\" is not in Thai");
      }
    }
  }

  void CheckParts(const std::string& table, const Json& row, const engine::Field& column) {
    const engine::Class* kind = column.Type->Element().GetClass();
    for (const Json& part : row[std::string(column.Key)]) {
      if (kind) CheckPart(table, row, std::string(column.Key), *kind, part);
    }
  }
  bool Contains(const std::string& table, const Json& id, const std::string& column,
                const Json& partId) const {
    return std::ranges::any_of(m_Tables.at(table), [&](const Json& row) {
      return row["id"] == id && std::ranges::any_of(row[column], [&](const Json& part) {
               return part["id"] == partId;
             });
    });
  }
  // Checks a row that is written inside another one. It is also in the table of its own kind. If it
  // contains the id of its owner, that must be this row, or another one that shares it.
  void CheckPart(const std::string& table, const Json& row, const std::string& column,
                 const engine::Class& kind, const Json& part) {
    const std::string partTable(kind.ShortName());
    CheckExists(table, row, column, partTable, part["id"]);
    for (const engine::Field& field : kind.Fields().Fields) {
      const std::string key(field.Key);
      if (LinkOf(partTable, key) != table) continue;
      const Json owner = part.value(key, Json(0));
      if (owner != row["id"] && !Contains(table, owner, column, part["id"])) {
        Report(partTable, part, key, Format("this belongs to {0} {1}", table, Text(row["id"])));
      }
      return;
    }
  }

  static std::string LinkOf(const std::string& table, const std::string& column) {
    auto link = Links.find(table + "." + column);
    if (link == Links.end()) link = Links.find(column);
    return link != Links.end() ? link->second : std::string();
  }
  void CheckLink(const std::string& table, const Json& row, const std::string& column) {
    std::string to = LinkOf(table, column);
    if (to.empty() && column.ends_with("_id")) {
      Report(table, row, column, "nobody has said what this refers to");
    }
    if (to.starts_with('[')) {
      const std::string kindColumn = to.substr(1, to.size() - 2);
      const auto kind = Meanings.find(EnumName(table, kindColumn, row.value(kindColumn, Json(0))));
      if (kind == Meanings.end()) return;
      to = kind->second;
    }
    if (!to.empty()) CheckExists(table, row, column, to, row[column]);
  }
  static std::string EnumName(const std::string& table, const std::string& column,
                              const Json& value) {
    const engine::ValueType& type = *engine::Class::Find(table)->Fields().Find(column)->Type;
    if (value.is_string() || type.Kind != engine::ValueKind::Enum) return Text(value);
    const std::string* name = type.Enum().NameOf(value);
    return name ? *name : std::string();
  }
  void CheckExists(const std::string& table, const Json& row, std::string_view column,
                   std::string_view to, const Json& wanted) {
    if (wanted == 0 || wanted == "") return;
    const std::string other(to.substr(0, to.find('.')));
    const std::string key(other.size() < to.size() ? to.substr(other.size() + 1) : "id");
    std::set<Json>& known = m_Known[std::string(to)];
    if (known.empty()) {
      for (const Json& each : m_Tables[other]) known.insert(each.value(key, Json()));
    }
    if (!known.contains(wanted)) {
      Report(table, row, std::string(column), Format("there is no {0} {1}", to, Text(wanted)));
    }
  }

  void CheckAsset(const std::string& table, const Json& row, const std::string& column) {
    const std::string path = Text(row[column]);
    if (path.starts_with("http")) return;
    const bool isByType = table == "QuickChatMessage" || table == "GachaponContainer";
    const auto other = AssetClasses.find(isByType ? Text(row["type"]) : table);
    const std::string name = other == AssetClasses.end() ? OtherAssetClass : other->second;
    const engine::Class* wanted = engine::Class::Find(name);
    std::string problem;
    if (wanted == nullptr) {
      Report(table, row, column, "there is no class " + name);
    } else if (!engine::Assets::Current().Load(path, wanted->Type(), problem)) {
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

  engine::Application m_Application{{.ContentFolders = {"content"}}};
  engine::Application::Scope m_Scope{m_Application};
  peer::WebPeer m_Peer{"peers/web/content"};
  std::map<std::string, Json> m_Tables;
  std::map<std::string, std::set<Json>> m_Known;
  std::string m_Problems;
};

TEST_F(ContentTablesTest, EveryReferenceLeadsSomewhere) {
  for (const char* language : {"en", "th"}) {
    Load(language);
    m_Known.clear();
    for (const auto& [table, rows] : m_Tables) {
      std::set<Json> ids;
      for (const Json& row : rows) {
        const Json id = row.value("id", Json(0));
        if (id == 0) Report(table, row, "id", "each row needs one");
        if (!ids.insert(id).second) Report(table, row, "id", "there are several");
        CheckRow(table, row);
        if (language == std::string("th")) CheckIsThai(table, row);
      }
    }
    EXPECT_EQ(m_Problems, "") << "in " << language;
    m_Problems.clear();
  }
}

TEST_F(ContentTablesTest, EveryFileChangesATable) {
  Load("en");
  for (const std::string& path : engine::Assets::Current().List("MasterData")) {
    const std::string table = path.substr(path.rfind('/') + 1);
    EXPECT_TRUE(m_Tables.contains(table)) << path;
    std::string text;
    ASSERT_TRUE(engine::Assets::Current().ReadFile(path + ".json", text)) << path;
    for (const Json& row : Json::parse(text)) {
      if (row.contains("id")) CheckExists(path, row, "id", table, row["id"]);
    }
  }
  EXPECT_EQ(m_Problems, "");
}

TEST_F(ContentTablesTest, TheProgramFindsTheRowsAndSettingsThatItNames) {
  Load("en");
  for (const auto& [table, ids] : NamedRows) {
    for (const int id : ids) CheckExists("The program", {}, table, table, id);
  }
  for (const Json& row : m_Tables["GameConfig"]) {
    const std::string key = row["config_key"];
    const auto link = SettingLinks.find(key);
    if (link == SettingLinks.end()) continue;
    const Json ids = Json::parse(row["config_value"].get<std::string>());
    for (const Json& id : ids.is_array() ? ids : Json::array({ids})) {
      CheckExists("GameConfig", row, key, link->second, id);
    }
  }
  for (const Json& row : m_Tables["Achievement"]) {
    const std::string action = row["action_key"];
    if (!engine::ParseEnum<net::StatActionKey>(action, false)) {
      Report("Achievement", row, "action_key", "nobody counts " + action);
    }
  }
  EXPECT_EQ(m_Problems, "");
}

}  // namespace
}  // namespace boot
