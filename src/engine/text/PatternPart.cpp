/*
 * Splits a pattern from its front, one part per call, so that a caller can loop until the pattern
 * is empty; the parts are views into its characters.
 */
#include "engine/text/PatternPart.h"

#include <algorithm>

namespace engine {

PatternPart PatternPart::Take(std::string_view& pattern, std::string_view symbols) {
  const char first = pattern[0];
  PatternPart part{0, pattern.substr(0, 1)};
  size_t length = 1;
  if (symbols.find(first) != std::string_view::npos) {
    length = std::min(pattern.find_first_not_of(first), pattern.size());
    part = {first, pattern.substr(0, length)};
  } else if (first == '\'' || first == '"') {
    // Without a closing quote, the rest of the pattern is text.
    const size_t end = std::min(pattern.find(first, 1), pattern.size());
    part.text = pattern.substr(1, end - 1);
    length = std::min(end + 1, pattern.size());
  } else if (first == '\\' && pattern.size() > 1) {
    part.text = pattern.substr(1, 1);
    length = 2;
  }
  pattern.remove_prefix(length);
  return part;
}

}  // namespace engine
