/*
 * Compares and hashes number lists by their contents, so equal lists find the same map entry.
 */
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace framework {

// Allows lists of numbers as keys of a hash map.
struct IntArrayComparer {
  static bool Equals(const std::vector<int32_t>& x, const std::vector<int32_t>& y) {
    return x == y;
  }
  static int32_t GetHashCode(const std::vector<int32_t>& numbers) {
    // The order of the numbers counts: {1, 2} gives 9018, {2, 1} gives 9040. Unsigned arithmetic
    // lets a long list wrap around without undefined overflow.
    uint32_t hash = 17;
    for (const int32_t number : numbers) hash = hash * 23 + uint32_t(number);
    return int32_t(hash);
  }

  bool operator()(const std::vector<int32_t>& x, const std::vector<int32_t>& y) const {
    return Equals(x, y);
  }
  std::size_t operator()(const std::vector<int32_t>& numbers) const {
    return std::size_t(GetHashCode(numbers));
  }
};

}  // namespace framework
