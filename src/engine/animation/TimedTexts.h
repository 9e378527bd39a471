#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct TimedText {
  float Time = 0;
  std::string Text;
};

// Parses text such as "0.1: Left; 0.5: Right", which is how files list keys and events, and sorts
// the result by time. Parts without a time are skipped and logged; `where` names their place in the
// log.
std::vector<TimedText> ParseTimedTexts(std::string_view text, std::string_view where);

}  // namespace engine
