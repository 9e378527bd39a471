/*
 * Keeps recent movement steps in a ring and walks back through them to compare a reported position
 * with earlier places.
 */
#include "battle/client/replay/Trail.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace battle::client {

void Trail::Add(engine::Vector2 step) {
  m_Steps[m_Next] = step;
  m_Next = (m_Next + 1) % m_Steps.size();
}

engine::Vector2 Trail::ErrorOf(engine::Vector2 reported, engine::Vector2 present,
                               double seconds) const {
  const auto steps = std::min(m_Steps.size(), std::size_t(seconds / engine::Time::FixedSeconds));
  engine::Vector2 error = reported - present;
  engine::Vector2 least = error;
  // Going back one step adds it to the error: with steps of 1 up to x = 10 and a report of 8, the
  // error runs -2, -1, 0.
  for (std::size_t age = 1; age <= steps; ++age) {
    error += m_Steps[(m_Next + m_Steps.size() - age) % m_Steps.size()];
    if (error.LengthSquared() < least.LengthSquared()) least = error;
  }
  return least;
}

}  // namespace battle::client
