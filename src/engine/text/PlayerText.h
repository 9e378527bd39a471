#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// What other players wrote may hold anything. These functions make it fit to be shown; what is
// stored and sent stays as it was typed.
namespace engine {

// In UTF-16 units.
inline constexpr std::size_t LongestShownName = 24;
inline constexpr std::size_t LongestShownLine = 160;

// One line of valid text. Line breaks, control characters and runs of blanks become one blank, and
// what goes beyond the limit becomes an ellipsis. The cost does not grow with the text.
std::string CleanLine(std::string_view text, std::size_t maxUnits = LongestShownLine);

// A clean line that stands for itself inside rich text. Label::SetPlainText shows this.
std::string SafeLine(std::string_view text, std::size_t maxUnits = LongestShownLine);
inline std::string SafeName(std::string_view name) {
  return SafeLine(name, LongestShownName);
}

}  // namespace engine
