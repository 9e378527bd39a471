#pragma once

#include "data/masterdata/DatabaseSystem.h"
#include "framework/core/ZarnFramework.h"

namespace data {

inline DatabaseSystem& Tables() {
  return *framework::ZarnFramework::GetSystem<DatabaseSystem>();
}

// The row of a design table, or null. A missing row is not logged, since ids may come from clients.
template <class Row>
engine::Shared<Row> FindRow(int32_t id) {
  engine::Shared<Row> row = Tables().GetMasterData<Row>(id);
  return row->Id != 0 ? row : nullptr;
}

// The first row in the table's order that passes a test, or none.
template <class Row, class Test>
engine::Shared<Row> FindRowWhere(Test passes) {
  engine::Shared<Row> found;
  Tables().ForEachRow<Row>([&](const engine::Shared<Row>& row) {
    if (!found && passes(*row)) found = row;
  });
  return found;
}

}  // namespace data
