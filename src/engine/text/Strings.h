#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/text/Utf8.h"

// String functions that do not depend on the language of the device.
namespace engine {

// Converts only Latin, Greek and Cyrillic letters.
std::string ToLower(std::string_view text);
std::string ToUpper(std::string_view text);

bool EqualsIgnoreCase(std::string_view a, std::string_view b);
bool StartsWithIgnoreCase(std::string_view text, std::string_view start);
bool EndsWithIgnoreCase(std::string_view text, std::string_view end);
// Negative if a comes before b, 0 if they are equal, and positive if a comes after b.
int CompareIgnoreCase(std::string_view a, std::string_view b);
// The same, but 0 only if the texts are identical. For sorting names.
int CompareNames(std::string_view a, std::string_view b);

// Removes blanks, tabs and line breaks at both ends.
std::string_view Trim(std::string_view text);
// Includes empty parts. The result refers to the text.
std::vector<std::string_view> Split(std::string_view text, std::string_view separator);
template <std::same_as<std::string> Temporary>
std::vector<std::string_view> Split(Temporary&& text, std::string_view separator) = delete;
// Replaces every occurrence.
std::string Replace(std::string_view text, std::string_view what, std::string_view with);

// These accept a number with blanks around it and nothing else. None if the text is invalid or the
// number is out of range.
std::optional<int64_t> TryParseInt64(std::string_view text);
std::optional<int32_t> TryParseInt(std::string_view text);
std::optional<double> TryParseDouble(std::string_view text);
std::optional<float> TryParseFloat(std::string_view text);

}  // namespace engine
