#pragma once

#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "data/tables/MapTables.h"
#include "engine/content/Json.h"
#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"

namespace peer {

// The files of the design tables, in English. They come from the application's last content folder,
// or from the game's own content. All are read at the same time, so a server keeps the tables with
// which it has started.
struct TableFiles {
  std::map<std::string, std::string> Texts;  // by the name of the table
  std::string Version;                       // another one if any table differs

  TableFiles();
};

// The rows of one design table.
template <class Row>
struct Table {
  std::vector<engine::Shared<Row>> Rows;

  Table() {
    const std::string name(engine::Class::Of<Row>()->ShortName());
    const auto& texts = engine::Local<TableFiles>().Texts;
    const auto text = texts.find(name);
    if (text == texts.end() || !engine::ReadJson(text->second, Rows))
      throw std::runtime_error("cannot read the table " + name);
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

// Whether goods of this kind and id exist. Accounts may still have some that have left the tables.
bool HasGoods(const std::string& kind, int32_t id);

}  // namespace peer
