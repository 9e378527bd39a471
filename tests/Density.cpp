#include <cstdlib>

#include "engine/device/Window.h"

// Runs the tests as on a display with as many dots per inch as TEST_DPI says.
[[maybe_unused]] static const bool IsDensitySet = [] {
  const char* dots = std::getenv("TEST_DPI");
  if (dots != nullptr) engine::Window::UsualDotsPerInch = std::strtof(dots, nullptr);
  return dots != nullptr;
}();
