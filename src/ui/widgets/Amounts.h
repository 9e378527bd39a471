#pragma once

#include <string>

#include "engine/text/Format.h"

namespace ui {

// Writes an amount of money, points or things, for example "1,470".
inline std::string AmountText(const engine::FormatValue& amount) {
  return engine::ToText(amount, "n0");
}

// Writes how many there are of a thing, for example "x3".
inline std::string CountText(const engine::FormatValue& count) {
  return "x" + AmountText(count);
}

}  // namespace ui
