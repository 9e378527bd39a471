#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/core/Tracked.h"

namespace battleground {

// The log and the bar of the loading screen. Skills, monsters and items, the map's sections and the
// screens each fill a quarter of the bar.
class LoadingProgress : public engine::Tracked {
 public:
  enum Quarter { Skills, Preload, Sections, Screens, QuarterCount };

  // Adds a line: the text, directly followed by the seconds since the program's start.
  void Log(std::string_view text);
  void Set(Quarter quarter, float share);

 private:
  std::string m_LogText;
  std::array<float, QuarterCount> m_Shares{};
};

}  // namespace battleground
