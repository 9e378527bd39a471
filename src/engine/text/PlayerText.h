#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Text from other players can contain anything. These functions make it safe to show. Store and
// send the original text.
namespace engine {

// In UTF-16 units.
inline constexpr std::size_t LongestShownName = 24;
inline constexpr std::size_t LongestShownLine = 160;

// Returns one line of valid text. Line breaks, control characters and repeated blanks become a
// single blank, and invisible characters are left out, so that different names look different. A
// text beyond the limit is cut and gets an ellipsis. Long texts cost no more time than short ones.
std::string CleanLine(std::string_view text, std::size_t maxUnits = LongestShownLine);

// Like CleanLine, and also safe inside rich text. Label::SetPlainText uses this.
std::string SafeLine(std::string_view text, std::size_t maxUnits = LongestShownLine);
inline std::string SafeName(std::string_view name) {
  return SafeLine(name, LongestShownName);
}

}  // namespace engine
