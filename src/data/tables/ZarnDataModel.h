#pragma once

#include <cstdint>

#include "engine/reflect/Fields.h"

namespace data {

// A row of a design table. Derived classes list each column with its key. The short name of the
// registered class is the name of the table.
struct ZarnDataModel {
  int32_t Id = 0;
  FIELDS(AS("id", Id))

  virtual ~ZarnDataModel() = default;
};

}  // namespace data
