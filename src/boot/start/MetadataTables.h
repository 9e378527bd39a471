#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Routine.h"

namespace data {
class DatabaseSystem;
}

namespace boot {

// A table that the game cannot do without.
struct MetadataTable {
  std::string Name;
  std::function<engine::Routine(std::string lang)> Read;
  std::function<bool()> IsReady;
};

// Returns all tables except the texts, in loading order. A table that is listed twice counts twice
// on the progress bar. The database must outlive the result.
std::vector<MetadataTable> ListMetadataTables(data::DatabaseSystem& database);

}  // namespace boot
