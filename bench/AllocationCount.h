#pragma once

#include <cstdint>

namespace bench {

// How often this thread has asked `new` for memory so far.
int64_t AllocationCount();

}  // namespace bench
