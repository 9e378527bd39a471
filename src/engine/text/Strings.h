#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/Utf8.h"

// What games do with words. Nothing here depends on the language of the device.
namespace engine {

// Letters of Latin, Greek and Cyrillic; all others stay as they are.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

bool EqualsIgnoreCase(std::string_view a, std::string_view b);
bool StartsWithIgnoreCase(std::string_view text, std::string_view start);
bool EndsWithIgnoreCase(std::string_view text, std::string_view end);
// Below 0, 0 or above 0, as a stands before, beside or behind b.
int CompareIgnoreCase(std::string_view a, std::string_view b);
// As above, but only equal texts are beside each other: the order of names in a list.
int CompareNames(std::string_view a, std::string_view b);
// By numbers, so that "1.10.2" is above "1.9"; a missing number is 0.
int CompareVersions(std::string_view a, std::string_view b);

// For std::unordered_map, which then also finds by std::string_view without a copy.
struct IgnoreCaseHash {
  using is_transparent = void;
  size_t operator()(std::string_view text) const;
};
struct IgnoreCaseEqual {
  using is_transparent = void;
  bool operator()(std::string_view a, std::string_view b) const { return EqualsIgnoreCase(a, b); }
};

// Without blanks, tabs and line breaks at both ends.
std::string_view Trim(std::string_view text);
// All parts, the empty ones too. They point into the text.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator);
template <std::same_as<std::string> Temporary>
std::vector<std::string_view> Split(Temporary&& text, std::string_view separator) = delete;
// Every occurrence.
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

// A whole number or a decimal one and nothing else but blanks around it; none when out of range.
std::optional<int64_t> TryParseInt64(std::string_view text);
std::optional<int32_t> TryParseInt(std::string_view text);
std::optional<double> TryParseDouble(std::string_view text);
std::optional<float> TryParseFloat(std::string_view text);

}  // namespace engine
