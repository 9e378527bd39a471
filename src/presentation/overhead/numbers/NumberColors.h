#pragma once

#include "engine/math/Color.h"

namespace presentation {

inline constexpr engine::Color NumberWhite{1, 1, 1, 1};
inline constexpr engine::Color NumberYellow{1, 0.9215686f, 0.0156863f, 1};
inline constexpr engine::Color NumberRed{0.82f, 0, 0.11f, 1};
inline constexpr engine::Color NumberGreen{0, 1, 0, 1};

// What floats over a fight stands on anything, so its outline is the opposite of its colour.
constexpr engine::Color NumberOutline(const engine::Color& text) {
  const bool isDark = 0.3f * text.r + 0.6f * text.g + 0.1f * text.b < 0.4f;
  return isDark ? engine::Color(1, 1, 1) : engine::Color(0.133f, 0.188f, 0.42f);
}

}  // namespace presentation
