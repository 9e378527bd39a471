#pragma once

#include <array>
#include <cstddef>

#include "engine/math/Vector2.h"

namespace battle::client {

// The last steps of the local character. The position that the server reports is one round trip
// old, so it is correct if it matches any place on the trail since then.
class Trail {
 public:
  // Call it in each fixed step, with zero while the character stands.
  void Add(engine::Vector2 step);
  void Clear() { m_Steps.fill({}); }

  // The distance from the nearest place of the last seconds to the reported position. The trail
  // ends at the present position.
  engine::Vector2 ErrorOf(engine::Vector2 reported, engine::Vector2 present, double seconds) const;

 private:
  std::array<engine::Vector2, 40> m_Steps;  // 0.8 seconds
  std::size_t m_Next = 0;
};

}  // namespace battle::client
