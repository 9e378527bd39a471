#pragma once

#include <cstdint>

#include "engine/reflect/Fields.h"

namespace data {

// A row of a master-data table. Derived rows list each column with its key; the registered class's
// short name is the table's name.
struct ZarnDataModel {
  int32_t Id = 0;
  FIELDS(AS("id", Id))

  virtual ~ZarnDataModel() = default;
};

}  // namespace data
