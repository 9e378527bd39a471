#pragma once

#include "engine/math/Color.h"

namespace presentation {

inline constexpr engine::Color NumberWhite{1, 1, 1, 1};
inline constexpr engine::Color NumberYellow{1, 0.9215686f, 0.0156863f, 1};
inline constexpr engine::Color NumberRed{1, 0, 0, 1};
inline constexpr engine::Color NumberGreen{0, 1, 0, 1};

}  // namespace presentation
