#pragma once

#include "data/masterdata/DatabaseSystem.h"
#include "framework/core/ZarnFramework.h"

namespace battle::server {

inline data::DatabaseSystem& Tables() {
  return *framework::ZarnFramework::GetSystem<data::DatabaseSystem>();
}

// None, without a line in the log, where there is no such row: ids may come from clients.
template <class Row>
engine::Shared<Row> FindRow(int32_t id) {
  engine::Shared<Row> row = Tables().GetMasterData<Row>(id);
  return row->Id != 0 ? row : nullptr;
}

}  // namespace battle::server
