#pragma once

#include <optional>
#include <string>

namespace engine {

// A font of the system, which may be one of several in its file.
struct InstalledFont {
  std::string File;
  int Index = 0;
};

// One that draws the character with outlines; none where no font does.
std::optional<InstalledFont> FindInstalledFont(char32_t character);

}  // namespace engine
