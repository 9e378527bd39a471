/*
 * Loads a table for each class below ZarnDataModel, adapts it, and writes it out once per language
 * with ids of other rows replaced by the rows themselves. The constructor reads and checks the
 * files, changes seasons and settings, collects nested rows and then reads the language folders.
 * Misfits gather in m_Problems on the way and are thrown together at its end, so Publish only sees
 * tables that passed. Publish names each table's files by a hash of their contents.
 */
#include "MasterData.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "data/config/SettingProblem.h"
#include "data/tables/ZarnDataModel.h"
#include "engine/content/Json.h"
#include "engine/device/Files.h"
#include "engine/reflect/Class.h"
#include "engine/text/Format.h"
#include "engine/text/Hash.h"

namespace peer {
namespace {

class Tables {
 public:
  Tables(const std::string& folder, const std::map<std::string, std::string>& settings,
         const std::optional<Term>& present) {
    for (const engine::Class* row : engine::Class::Below(typeid(data::ZarnDataModel))) {
      m_Tables[std::string(row->ShortName())] = {row, Read(folder, row)};
    }
    // This looks at the settings as the files have them, before ChangeSettings replaces some.
    for (const Json& row : m_Tables["GameConfig"].Rows) {
      const std::string problem =
          data::FindSettingProblem(TextIn(row, "config_key"), TextIn(row, "config_value"));
      if (!problem.empty()) Report(folder + "/GameConfig.json", row, problem);
    }
    if (present) MoveSeasons(m_Tables["GameSeason"].Rows, *present);
    ChangeSettings(m_Tables["GameConfig"].Rows, settings);
    // The loop runs over a copy, because CollectParts appends rows to m_Tables. Otherwise the loop
    // could lose its place when a list grows, and it would visit collected rows again and add
    // their parts twice.
    for (auto& [name, table] : std::map(m_Tables)) {
      for (const Json& row : table.Rows) CollectParts(*table.Row, row);
    }
    // Creates the entry even if there is no folder for English, so that the tables are published
    // at least in this language.
    m_Languages["en"];
    for (const auto& entry : std::filesystem::directory_iterator(folder)) {
      if (!entry.is_directory()) continue;
      auto& texts = m_Languages[entry.path().filename().string()];
      for (const auto& [name, table] : m_Tables) {
        for (const Json& row : Read(entry.path().string(), table.Row)) {
          // Texts are matched to their row by id. If a file has the same id twice, the last row
          // counts.
          texts[name][IdOf(row)] = row;
        }
      }
    }
    if (!m_Problems.empty()) throw std::runtime_error(m_Problems);
  }

  std::map<std::string, std::string> Publish() const {
    std::map<std::string, std::string> files;
    Json versions = Json::object();
    for (const auto& [name, table] : m_Tables) {
      std::map<std::string, std::string> texts;
      std::string all;
      for (const auto& [language, changes] : m_Languages) {
        Json rows = Json::array();
        for (const Json& row : table.Rows) rows.push_back(Complete(*table.Row, row, changes));
        // The hash covers all languages together, so a changed text in one of them gives the table
        // a new version in each. Because the rows are already complete, a change in a row that is
        // contained in other tables gives those a new version too.
        all += texts[language] = rows.dump();
      }
      const std::string version = engine::Md5(all).substr(0, 8);
      versions[name] = version;
      for (auto& [language, text] : texts) {
        files[engine::Format("{0}/{1}/{2}.json", version, language, name)] = std::move(text);
      }
    }
    files["version.json"] = versions.dump();
    return files;
  }

 private:
  using Json = nlohmann::ordered_json;
  struct Table {
    const engine::Class* Row = nullptr;
    Json Rows;  // in the order of the file, followed by rows that were written inside other tables
  };
  // The texts of another language, by table and row.
  using Texts = std::map<std::string, std::map<int64_t, Json>>;

  // 0 without a valid one.
  static int64_t IdOf(const Json& row) {
    const auto id = row.find("id");
    return id != row.end() && id->is_number() ? id->get<int64_t>() : 0;
  }
  static std::string TextIn(const Json& row, const char* column) {
    const auto value = row.find(column);
    if (value == row.end()) return {};
    // A number in a text column is turned into its JSON text, so 5 gives "5".
    return value->is_string() ? value->get<std::string>() : value->dump();
  }

  Json Read(const std::string& folder, const engine::Class* table) {
    const std::string file = engine::Format("{0}/{1}.json", folder, table->ShortName());
    const auto text = engine::ReadWholeFile(file);
    // A missing file is an empty table. A language folder therefore only needs the tables that it
    // translates.
    if (!text) return Json::array();
    try {
      Json rows = Json::parse(*text);
      const auto isRow = [](const Json& row) { return row.is_object(); };
      if (!rows.is_array() || !std::all_of(rows.begin(), rows.end(), isRow)) {
        throw std::runtime_error("this is no list of rows");
      }
      for (Json& row : rows) {
        // Such rows have a key instead of a number, so that several people can add texts at the
        // same time.
        const auto key = row.find("localize_key");
        if (key == row.end() || row.contains("id")) continue;
        // The same key gives the same id in the main folder and in each language folder, which is
        // how a translation finds its row. The mask clears the top bit, so that the id fits into a
        // signed 32-bit number: 0x80000001 becomes 1.
        row["id"] = engine::Crc32(key->get<std::string>()) & 0x7fffffff;
      }
      // The ids must be set by now, since Report names the row by its id.
      for (const Json& row : rows) Check(file, *table, row);
      return rows;
    } catch (const std::exception& error) {
      throw std::runtime_error(file + ": " + error.what());
    }
  }

  void Report(const std::string& file, const Json& row, const std::string& problem) {
    m_Problems += m_Problems.empty() ? "" : "\n";
    m_Problems += engine::Format("{0}, row {1}: {2}", file, IdOf(row), problem);
  }
  // Finds columns that do not exist, and values that their column cannot hold.
  void Check(const std::string& file, const engine::Class& table, const Json& row) {
    const engine::ValueType type{.Kind = engine::ValueKind::Record, .Type = &table.Type()};
    const auto onMisfit = [&](const engine::JsonMisfit& misfit) {
      Report(file, row, misfit.Describe());
    };
    // The record is thrown away. Reading into it only serves to have the misfits reported.
    engine::ReadJson(WithParts(table, row).dump(), type, table.CreateRecord().get(),
                     {.OnMisfit = onMisfit});
  }
  // Replaces the ids of other rows by rows.
  static Json WithParts(const engine::Class& kind, Json row) {
    ForEachPart(kind, row, [](const engine::Class& part, Json& held) {
      // A column for a row may contain just an id, but a record needs an object there, so 7
      // becomes {"id": 7}. A value that is neither, such as a text, stays as it is and is left for
      // ReadJson to judge.
      held = held.is_number_integer() ? Json::object({{"id", held}}) : WithParts(part, held);
    });
    return row;
  }

  // The present term becomes the active season, and the other seasons follow it.
  static void MoveSeasons(Json& seasons, const Term& present) {
    // Stays -1 until the active season, which gets place 0. With the second of three rows active,
    // the first keeps its dates, the second gets Later(0) and the third Later(1). Without an
    // active row, nothing changes.
    int place = -1;
    for (Json& row : seasons) {
      if (place >= 0 || row.value("is_active", false)) ++place;
      if (place < 0) continue;
      row["start_date"] = present.Later(place).Start.ToUtc().ToText();
      row["end_date"] = present.Later(place).End.ToUtc().ToText();
    }
  }

  static void ChangeSettings(Json& rows, const std::map<std::string, std::string>& settings) {
    int64_t lastId = 0;
    // New rows are numbered after the highest id in use. If that is 40, two settings get 41 and
    // 42.
    for (const Json& row : rows) lastId = std::max(lastId, IdOf(row));
    for (const auto& [key, value] : settings) {
      // Removes each row with this key, so that exactly one value remains. A key that the files do
      // not have is simply added.
      std::erase_if(rows.get_ref<Json::array_t&>(),
                    [&](const Json& row) { return row.value("config_key", "") == key; });
      rows.push_back({{"id", ++lastId}, {"config_key", key}, {"config_value", value}});
    }
  }

  // Returns the class of the rows that a column contains. None for a simple value.
  static const engine::Class* RowIn(const engine::Field& column) {
    const engine::ValueType* type = column.Type;
    // For a list, the class of its elements counts. A class that is not a table row is treated
    // like a simple value.
    if (type->Kind == engine::ValueKind::List) type = &type->Element();
    const engine::Class* held = type->GetClass();
    return held && held->IsA<data::ZarnDataModel>() ? held : nullptr;
  }
  // Calls each for every row, or its id, inside the columns of a row.
  template <class Row, class Each>
  static void ForEachPart(const engine::Class& table, Row& row, Each each) {
    for (const engine::Field& column : table.Fields().Fields) {
      // The columns come from the class, so a row that lacks one is fine and its other columns are
      // still visited.
      const auto value = row.find(std::string(column.Key));
      const engine::Class* part = value == row.end() ? nullptr : RowIn(column);
      if (part == nullptr) continue;
      if (!value->is_array()) {
        each(*part, *value);
        continue;
      }
      for (auto& held : *value) each(*part, held);
    }
  }

  // Adds rows that are written inside other rows to their own tables as well.
  void CollectParts(const engine::Class& kind, const Json& row) {
    ForEachPart(kind, row, [this](const engine::Class& part, const Json& held) {
      // A bare id refers to a row that is expected in its own table, so there is nothing to add.
      if (!held.is_object()) return;
      m_Tables.at(std::string(part.ShortName())).Rows.push_back(held);
      CollectParts(part, held);
    });
  }

  const Json* Find(const engine::Class& kind, int64_t id) const {
    // The first match wins. Rows from the table's own file come before collected ones.
    for (const Json& row : m_Tables.at(std::string(kind.ShortName())).Rows) {
      if (IdOf(row) == id) return &row;
    }
    return nullptr;
  }

  // Adds the texts of the language, and replaces ids with complete rows.
  Json Complete(const engine::Class& kind, Json row, const Texts& texts) const {
    if (row.is_number_integer()) {
      const Json* meant = Find(kind, row);
      // The row that was found is completed in turn, so rows must not contain each other in a
      // circle. An unknown id 9 becomes {"id": 9}, which keeps the column an object.
      return meant ? Complete(kind, *meant, texts) : Json::object({{"id", row}});
    }
    const auto changes = texts.find(std::string(kind.ShortName()));
    if (changes != texts.end()) {
      const auto change = changes->second.find(IdOf(row));
      // Only the columns of the translated row are replaced. This happens before the parts are
      // completed, so that parts from the translation are completed too.
      if (change != changes->second.end()) row.update(change->second);
    }
    ForEachPart(kind, row, [&](const engine::Class& part, Json& held) {
      held = Complete(part, std::move(held), texts);
    });
    return row;
  }

  std::map<std::string, Table> m_Tables;
  std::map<std::string, Texts> m_Languages;
  std::string m_Problems;  // a line for each
};

}  // namespace

std::map<std::string, std::string> PublishMasterData(
    const std::string& folder, const std::map<std::string, std::string>& settings,
    const std::optional<Term>& present) {
  return Tables(folder, settings, present).Publish();
}

}  // namespace peer
