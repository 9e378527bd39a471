#pragma once

#include <optional>
#include <string>

namespace engine {

// A font of the system. Its file can contain several fonts.
struct InstalledFont {
  std::string File;
  int Index = 0;
  bool IsColored = false;  // its letters are pictures, usually in a single size
};

// Finds a font that has the character. None if there is no such font. Emoji are coloured if
// possible.
std::optional<InstalledFont> FindInstalledFont(char32_t character);

}  // namespace engine
