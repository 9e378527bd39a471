#pragma once

#include <string_view>

namespace engine {

// A part of a number or date pattern: a symbol, which may be repeated, or text to copy.
struct PatternPart {
  // 0 for text.
  char symbol;
  std::string_view text;

  // Removes the next part from the pattern, which must not be empty. Symbols in quotes or after a
  // backslash are text.
  static PatternPart Take(std::string_view& pattern, std::string_view symbols);
};

}  // namespace engine
