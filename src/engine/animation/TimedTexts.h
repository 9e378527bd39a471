#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct TimedText {
  float Time = 0;
  std::string Text;
};

// "0.1: Left; 0.5: Right", as people write keys and events, in order of time. What lacks its time
// is left out and logged under the name of where it stands.
std::vector<TimedText> ParseTimedTexts(std::string_view text, std::string_view where);

}  // namespace engine
