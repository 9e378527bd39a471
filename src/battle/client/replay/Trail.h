#pragma once

#include <array>
#include <cstddef>

#include "engine/math/Vector2.h"

namespace battle::client {

// The last steps of the own character. The server's word on where it is comes a round trip late, so
// that word is right if it names any place on this trail.
class Trail {
 public:
  // One for each fixed step, zero while it stands.
  void Add(engine::Vector2 step);
  void Clear() { m_Steps.fill({}); }

  // From the nearest place on the trail, which ends at the present position, to the reported one.
  engine::Vector2 ErrorOf(engine::Vector2 reported, engine::Vector2 present) const;

 private:
  std::array<engine::Vector2, 40> m_Steps;  // 0.8 seconds
  std::size_t m_Next = 0;
};

}  // namespace battle::client
