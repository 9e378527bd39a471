#pragma once

#include <cstdint>

namespace bench {

// Returns how often this thread has called `new` so far.
int64_t AllocationCount();

}  // namespace bench
