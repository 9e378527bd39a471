#pragma once

#include <string_view>

namespace engine {

// A piece of a number or date pattern: one symbol, possibly repeated, or text that stays as it is.
struct PatternPart {
  // 0 for text.
  char symbol;
  std::string_view text;

  // Takes the next piece off the pattern, which must not be empty. Quotes and a backslash turn
  // symbols into text.
  static PatternPart Take(std::string_view& pattern, std::string_view symbols);
};

}  // namespace engine
