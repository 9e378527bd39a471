#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Vector2.h"

union SDL_Event;

namespace engine {

// Turns what the system reports about mouse, fingers and keys into Input.
class WindowInput {
 public:
  // The sizes are the window's, in the system's points and in pixels.
  void Take(const SDL_Event& event, const Vector2& points, const Vector2& pixels);

 private:
  int FingerNumber(int64_t systemId);

  // The system's numbers of the fingers that are down, 0 for a free place.
  std::vector<int64_t> m_Fingers;
};

}  // namespace engine
