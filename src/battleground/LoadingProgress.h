#pragma once

#include <array>
#include <string>
#include <string_view>

#include "engine/core/Tracked.h"

namespace battleground {

// The log and the progress bar of the loading screen. A quarter of the bar each stands for skills,
// for monsters and items, for the map's sections and for the screens.
class LoadingProgress : public engine::Tracked {
 public:
  enum Quarter { Skills, Preload, Sections, Screens, QuarterCount };

  // Adds a line to the log: the text, followed by the seconds since the program was started.
  void Log(std::string_view text);
  void Set(Quarter quarter, float share);

 private:
  std::string m_LogText;
  std::array<float, QuarterCount> m_Shares{};
};

}  // namespace battleground
