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

// All of them but the texts, in the order in which they are loaded. One that stands there twice
// counts twice in what players see of the progress. The service must outlive them.
std::vector<MetadataTable> ListMetadataTables(data::DatabaseSystem& database);

}  // namespace boot
