#pragma once

#include <stdexcept>
#include <string>
#include <vector>

#include "data/tables/MapTables.h"
#include "engine/content/Json.h"
#include "engine/core/Application.h"
#include "engine/device/Files.h"
#include "engine/reflect/Describe.h"

namespace peer {

// The English rows of one design table. They come from the application's last content folder, or
// from the game's own content.
template <class Row>
struct Table {
  std::vector<engine::Shared<Row>> Rows;

  Table() {
    const auto& folders = engine::Application::Current().Options().ContentFolders;
    const std::string file = (folders.empty() ? "content" : folders.back()) + "/MasterData/" +
                             std::string(engine::Class::Of<Row>()->ShortName()) + ".json";
    const auto text = engine::ReadWholeFile(file);
    if (!text || !engine::ReadJson(*text, Rows)) throw std::runtime_error("cannot read " + file);
  }
};

// Reads the table when it is first asked for.
template <class Row>
const std::vector<engine::Shared<Row>>& RowsOf() {
  return engine::Local<Table<Row>>().Rows;
}

// None if the table has no such row.
template <class Row>
engine::Shared<Row> FindRow(int32_t id) {
  for (const auto& row : RowsOf<Row>()) {
    if (row->Id == id) return row;
  }
  return nullptr;
}

// Returns a number from the game's settings. 0 if it is missing.
inline int32_t NumberSetting(const std::string& key) {
  for (const auto& row : RowsOf<data::GameConfig>()) {
    if (row->ConfigKey == key) return std::stoi(row->ConfigValue);
  }
  return 0;
}

// Returns a list of numbers from the game's settings. Empty if it is missing.
inline std::vector<int32_t> Setting(const std::string& key) {
  std::vector<int32_t> numbers;
  for (const auto& row : RowsOf<data::GameConfig>()) {
    if (row->ConfigKey == key) engine::ReadJson(row->ConfigValue, numbers);
  }
  return numbers;
}

}  // namespace peer
