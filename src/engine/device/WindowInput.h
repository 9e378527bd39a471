#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/input/Input.h"
#include "engine/math/Vector2.h"

union SDL_Event;

namespace engine {

// Converts the system's events for mouse, touch and keyboard to Input.
class WindowInput {
 public:
  // The size of the window, in the system's points and in pixels.
  void Take(const SDL_Event& event, const Vector2& points, const Vector2& pixels);

 private:
  int FingerNumber(int64_t systemId);

  // The system's ids of the fingers on the screen. 0 marks a free place.
  std::vector<int64_t> m_Fingers;
  // As what each key of the keyboard was pressed, by scancode.
  std::array<Key, 512> m_Pressed{};
};

}  // namespace engine
