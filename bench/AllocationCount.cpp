/*
 * Replaces the global `new` and `delete` with malloc and free, so that each thread counts its own
 * allocations.
 */
#include "AllocationCount.h"

#include <cstdlib>
#include <new>

namespace {

thread_local int64_t count = 0;

}  // namespace

int64_t bench::AllocationCount() {
  return count;
}

void* operator new(std::size_t size) {
  ++count;
  // malloc(0) may return null, which would look like exhausted memory here.
  if (void* memory = std::malloc(size > 0 ? size : 1)) return memory;
  throw std::bad_alloc();
}

void operator delete(void* memory) noexcept {
  std::free(memory);
}
