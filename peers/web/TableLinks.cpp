/*
 * Examines published tables for mistakes that the types of the columns cannot reveal. A Checker
 * parses the English tables and walks through each row, using the lists below to find out which
 * table a column refers to. Then it checks settings, gachapon machines, rows that the program
 * needs, and weights. Each problem adds a line to one text, and an empty text means that there are
 * none. FindChangeWithinTerm is separate and compares the published tables with those in a folder.
 */
#include "TableLinks.h"

#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "engine/device/Files.h"
#include "engine/reflect/Class.h"
#include "engine/reflect/Enum.h"
#include "engine/text/Format.h"

namespace peer {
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

// Equipment that has no place in a match. It would vanish when it is picked up.
const std::set<std::string> Unwearable = {"Head", "UpperHead", "LowerHead", "Arm", "Back", "Tail"};

// The columns by which one entry of a list is drawn: the table, its weights, and what the entries
// of one list have in common.
const struct {
  // Slot is empty if the owner alone tells which entries form a list.
  const char *Table, *Weight, *Owner, *Slot;
} DrawnLists[] = {
    {"GachaponContainerPool", "pool_percent", "container_id", "slot_number"},
    {"MonsterReward", "chance", "monster_id", ""},
    {"RewardDetail", "chance", "reward_id", ""},
    {"RewardItemGroup", "chance", "reward_id", "slot_number"},
};

// Gives texts without the quotes that dump would add, for messages and for comparing names.
std::string Text(const Json& value) {
  return value.is_string() ? value.get<std::string>() : value.dump();
}
// 0 without one.
Json IdOf(const Json& row) {
  return row.value("id", Json(0));
}

// Meant for one pass: m_Tables is filled by the constructor, m_Known when a target is first looked
// up, and m_Problems grows with each check. A second call of FindProblems would repeat the lines
// of the first.
class Checker {
 public:
  explicit Checker(const std::map<std::string, std::string>& published) {
    const Json versions = Json::parse(published.at("version.json"));
    for (const auto& [name, version] : versions.items()) {
      // The address has the form that PublishMasterData produces. A table that is listed in
      // version.json but has no English file throws here.
      m_Tables[name] =
          Json::parse(published.at(Format("{0}/en/{1}.json", version.get<std::string>(), name)));
    }
  }

  std::string FindProblems() {
    for (const auto& [table, rows] : m_Tables) {
      std::set<Json> ids;
      for (const Json& row : rows) {
        const Json id = IdOf(row);
        // A missing id also reads as 0, so both cases are reported. From the second such row on,
        // the next check reports it as well.
        if (id == 0) Report(table, row, "id", "each row needs one");
        // PublishMasterData also adds nested rows to their own table, so a row that is written
        // both there and inside another row is found here too.
        if (!ids.insert(id).second) Report(table, row, "id", "there are several");
        CheckRow(table, row);
      }
    }
    CheckSettings();
    CheckMachines();
    for (const auto& [table, ids] : NamedRows) {
      for (const int id : ids) {
        // Exists instead of CheckExists, because there is no row here that a report could name.
        if (!Exists(table, id)) m_Problems += Format("{0} {1} is missing\n", table, id);
      }
    }
    for (const auto& list : DrawnLists)
      CheckWeights(list.Table, list.Weight, list.Owner, list.Slot);
    return m_Problems;
  }

 private:
  void Report(const std::string& table, const Json& row, const std::string& column,
              const std::string& problem) {
    m_Problems +=
        Format("{0} {1}, {2}: {3}\n", table, Text(row.value("id", Json())), column, problem);
  }

  void CheckRow(const std::string& table, const Json& row) {
    // Each table must be named after a class, as its columns are taken from there. Keys in a row
    // that the class does not have are not looked at.
    for (const engine::Field& column : engine::Class::Find(table)->Fields().Fields) {
      const std::string key(column.Key);
      if (!row.contains(key)) continue;
      const Json& value = row[key];
      // A value takes one of three forms: a list, a complete row, or a simple value. Only simple
      // values can be links, since the published rows already stand in place of ids in the other
      // columns.
      if (value.is_array()) {
        CheckParts(table, row, column);
      } else if (value.is_object()) {
        CheckPart(table, row, key, *column.Type->GetClass(), value);
      } else {
        CheckLink(table, row, key);
        CheckSign(table, row, key);
        CheckLoot(table, row, key);
      }
    }
  }
  void CheckParts(const std::string& table, const Json& row, const engine::Field& column) {
    const engine::Class* kind = column.Type->Element().GetClass();
    for (const Json& part : row[std::string(column.Key)]) {
      // The elements of a list of simple values have no class, so there is no row to check.
      if (kind) CheckPart(table, row, std::string(column.Key), *kind, part);
    }
  }
  // Tells whether the row with this id has a part with partId in the given list column. CheckPart
  // uses it to accept parts that several owners share.
  bool Contains(const std::string& table, const Json& id, const std::string& column,
                const Json& partId) const {
    return std::ranges::any_of(m_Tables.at(table), [&](const Json& row) {
      return IdOf(row) == id &&
             std::ranges::any_of(row.value(column, Json::array()),
                                 [&](const Json& part) { return IdOf(part) == partId; });
    });
  }
  // Checks a row that is written inside another one. It is also in the table of its own kind. If it
  // contains the id of its owner, that must be this row, or another one that shares it.
  void CheckPart(const std::string& table, const Json& row, const std::string& column,
                 const engine::Class& kind, const Json& part) {
    const std::string partTable(kind.ShortName());
    // PublishMasterData leaves an id that it cannot resolve as an object with nothing but the id,
    // and this is where it is noticed. The other columns of the part are not checked here, because
    // the part gets its own turn as a row of its table.
    CheckExists(table, row, column, partTable, IdOf(part));
    for (const engine::Field& field : kind.Fields().Fields) {
      const std::string key(field.Key);
      // Only the first column that refers to the owner's table decides. For a part inside Reward
      // 38, a reward_id of 38 fits, while 12 fits only if Reward 12 lists the same part in the
      // same column.
      if (LinkOf(partTable, key) != table) continue;
      const Json owner = part.value(key, Json(0));
      if (owner != IdOf(row) && !Contains(table, owner, column, IdOf(part))) {
        Report(partTable, part, key, Format("this belongs to {0} {1}", table, Text(IdOf(row))));
      }
      return;
    }
  }

  void CheckSign(const std::string& table, const Json& row, const std::string& column) {
    constexpr const char* counts[] = {"price", "chance", "percent"};
    // The end of the name counts, so pool_percent is checked as well as percent.
    const auto isNamed = [&](const char* end) { return column.ends_with(end); };
    if (std::ranges::any_of(counts, isNamed) && row[column] < 0) {
      Report(table, row, column, "this cannot be negative");
    }
  }

  void CheckLoot(const std::string& table, const Json& row, const std::string& column) {
    // The value may be the number or the name of an enum entry. EnumName turns both into the name
    // that Unwearable contains.
    if (table == "RewardItemGroup" && column == "sub_group" &&
        Unwearable.contains(EnumName(table, column, row[column]))) {
      Report(table, row, column, "nobody can wear this in a match");
    }
  }

  static std::string LinkOf(const std::string& table, const std::string& column) {
    // The entry for one table goes before the general one. So reward_id means a row of Reward,
    // except in MonsterReward, where reward_object tells the table.
    auto link = Links.find(table + "." + column);
    if (link == Links.end()) link = Links.find(column);
    return link != Links.end() ? link->second : std::string();
  }
  void CheckLink(const std::string& table, const Json& row, const std::string& column) {
    std::string to = LinkOf(table, column);
    // A new column whose name ends in "_id" must be added to Links, or each row that has it is
    // reported.
    if (to.empty() && column.ends_with("_id")) {
      Report(table, row, column, "nobody has said what this refers to");
    }
    if (to.starts_with('[')) {
      // Cuts off the brackets: "[reward_object]" becomes "reward_object". This must be a column of
      // the same table, because EnumName looks up its type there.
      const std::string kindColumn = to.substr(1, to.size() - 2);
      // If reward_object is Currency in a row of MonsterReward, Meanings gives VirtualCurrency,
      // and a reward_id of 2 must then be the id of a row there. If the row lacks the column, it
      // counts as 0.
      const auto kind = Meanings.find(EnumName(table, kindColumn, row.value(kindColumn, Json(0))));
      if (kind == Meanings.end()) return;
      to = kind->second;
    }
    if (!to.empty()) CheckExists(table, row, column, to, row[column]);
  }
  static std::string EnumName(const std::string& table, const std::string& column,
                              const Json& value) {
    const engine::ValueType& type = *engine::Class::Find(table)->Fields().Find(column)->Type;
    // Texts are taken as they are, and only numbers in enum columns need a name. A number without
    // a name gives an empty text, which is in neither Meanings nor Unwearable, so the row passes
    // those checks.
    if (value.is_string() || type.Kind != engine::ValueKind::Enum) return Text(value);
    const std::string* name = type.Enum().NameOf(value);
    return name ? *name : std::string();
  }
  void CheckExists(const std::string& table, const Json& row, const std::string& column,
                   const std::string& to, const Json& wanted) {
    // Both 0 and an empty text mean that the column refers to nothing.
    if (wanted == 0 || wanted == "" || Exists(to, wanted)) return;
    Report(table, row, column, Format("there is no {0} {1}", to, Text(wanted)));
  }
  bool Exists(const std::string& to, const Json& wanted) {
    // "VirtualCurrency.code" is divided into the table VirtualCurrency and its column code. "Item"
    // has no dot, so the whole text is the table and the column is id.
    const std::string table = to.substr(0, to.find('.'));
    const std::string key = table.size() < to.size() ? to.substr(table.size() + 1) : "id";
    std::set<Json>& known = m_Known[to];
    // The values of a target are collected once, at the first question, so that later links to it
    // need no search through the rows. m_Tables must not change after that.
    if (known.empty()) {
      for (const Json& each : m_Tables[table]) known.insert(each.value(key, Json()));
    }
    return known.contains(wanted);
  }

  void CheckSettings() {
    for (const Json& row : m_Tables["GameConfig"]) {
      const std::string key = row.value("config_key", "");
      const auto link = SettingLinks.find(key);
      if (link == SettingLinks.end()) continue;
      // The value can be one id or a list, written as text or as JSON: "[3,7]" checks 3 and 7, and
      // "3" is treated as a list of one. A text that is not valid JSON throws.
      const Json ids = Json::parse(Text(row["config_value"]));
      for (const Json& id : ids.is_array() ? ids : Json::array({ids})) {
        // The report shows the key of the setting in place of a column, since that says more than
        // config_value.
        CheckExists("GameConfig", row, key, link->second, id);
      }
    }
  }
  // Each capsule and pack needs contents, also the capsule that must contain a big prize.
  void CheckMachines() {
    for (const Json& machine : m_Tables["GachaponContainer"]) {
      const bool isGuaranteed = machine.value("garantee_count", 0) > 0;
      const auto fits = [&](const Json& pool) {
        // A machine with a guarantee needs at least one row of its own that counts for the
        // guarantee. For the others, one row of any kind is enough.
        return pool.value("container_id", Json()) == IdOf(machine) &&
               (!isGuaranteed || pool.value("is_garantee_count", 0) != 0);
      };
      if (std::ranges::any_of(m_Tables["GachaponContainerPool"], fits)) continue;
      Report("GachaponContainer", machine, isGuaranteed ? "garantee_count" : "id",
             "there is no GachaponContainerPool for this");
    }
  }
  // If all weights of a list are 0, nothing can be drawn from it.
  void CheckWeights(const std::string& table, const char* weight, const char* owner,
                    const char* slot) {
    std::map<std::pair<Json, Json>, double> sums;
    for (const Json& row : m_Tables[table]) {
      // Adds up the weights by owner and slot. If the slot is an empty name, no row has such a
      // column, so all rows of an owner share the key 0 and form one list. Weights of 0, 0 and 30
      // add up to 30 and pass, while 0 and 0 are reported. A list without rows does not appear
      // here at all.
      sums[{row.value(owner, Json(0)), row.value(slot, Json(0))}] += row.value(weight, 0.0);
    }
    for (const auto& [list, sum] : sums) {
      if (sum > 0) continue;
      const std::string where = *slot ? Format(" and {0} {1}", slot, Text(list.second)) : "";
      m_Problems += Format("{0}: every {1} is 0 for {2} {3}{4}\n", table, weight, owner,
                           Text(list.first), where);
    }
  }

  std::map<std::string, Json> m_Tables;
  // By target as written in Links, so "VirtualCurrency" and "VirtualCurrency.code" have separate
  // sets.
  std::map<std::string, std::set<Json>> m_Known;
  std::string m_Problems;
};

}  // namespace

std::string FindBrokenLinks(const std::map<std::string, std::string>& published) {
  return Checker(published).FindProblems();
}

std::string FindChangeWithinTerm(const std::map<std::string, std::string>& published,
                                 const std::string& folder) {
  // Compares one aspect of a table, chosen by partOf, between the published files and the folder.
  // Both sides go through the same steps and differ only in how they get the text of a file. The
  // version is looked up on each side separately, because the same table can have different
  // addresses.
  const auto isSame = [&](const char* table, const auto& partOf) {
    const auto read = [&](const auto& textOf) {
      const std::string version = Json::parse(textOf("version.json")).at(table);
      return partOf(Json::parse(textOf(Format("{0}/en/{1}.json", version, table))));
    };
    return read([&](const std::string& file) { return published.at(file); }) ==
           read([&](const std::string& file) {
             // A missing file becomes an empty text, which the parser refuses with an exception.
             // So a folder with a version.json must also have the tables that it lists for this
             // comparison.
             return engine::ReadWholeFile(folder + "/" + file).value_or("");
           });
  };
  // Without earlier tables, there is nothing that could have changed.
  if (!engine::ReadWholeFile(folder + "/version.json")) return "";
  const auto startOfTerm = [](const Json& seasons) {
    const auto isActive = [](const Json& row) { return row.value("is_active", false); };
    const auto present = std::ranges::find_if(seasons, isActive);
    // Null if no season is active. If this holds on both sides, the term counts as the same.
    return present == seasons.end() ? Json() : present->value("start_date", Json());
  };
  const bool isSameTerm = isSame("GameSeason", startOfTerm);
  // A different start means a new term, in which the school pass may change, so its rows are only
  // compared within the same term. They are compared as parsed values: the order of the columns
  // does not matter, but the order of the rows does.
  if (!isSameTerm || isSame("SchoolPassDetail", [](const Json& rows) { return rows; })) return "";
  return "SchoolPassDetail has changed. It can only change with the first tables of a new term, "
         "because players would lose levels of the school pass. The active row of GameSeason tells "
         "when the term began.\n";
}

}  // namespace peer
