#pragma once

#include <optional>
#include <string>

namespace engine {

// A font of the system. Its file can contain several fonts.
struct InstalledFont {
  std::string File;
  int Index = 0;
};

// Finds a scalable font that has the character. None if there is no such font.
std::optional<InstalledFont> FindInstalledFont(char32_t character);

}  // namespace engine
