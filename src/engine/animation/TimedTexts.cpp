/*
 * Turns one string of timed entries into a list sorted by time, dropping entries that fail to
 * parse.
 */
#include "engine/animation/TimedTexts.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/text/Strings.h"

namespace engine {

std::vector<TimedText> ParseTimedTexts(std::string_view text, std::string_view where) {
  std::vector<TimedText> all;
  for (std::string_view part : Split(text, ";")) {
    part = Trim(part);
    if (part.empty()) continue;
    const std::size_t colon = part.find(':');
    const auto time = TryParseFloat(part.substr(0, colon));
    // Without a colon, substr takes the whole part, so "0.5" alone would pass as a time if the
    // colon were not checked.
    if (colon == std::string_view::npos || !time || *time < 0) {
      LogError(std::string(where) + ": \"" + std::string(part) + "\" has no time");
      continue;
    }
    all.push_back({*time, std::string(Trim(part.substr(colon + 1)))});
  }
  // The sort is stable, so entries with equal times keep their order in the text.
  std::stable_sort(all.begin(), all.end(),
                   [](const TimedText& a, const TimedText& b) { return a.Time < b.Time; });
  return all;
}

}  // namespace engine
