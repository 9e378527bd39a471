#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// All text is UTF-8. Each invalid byte counts as one character U+FFFD and never causes an error.
namespace engine {

inline constexpr char32_t ReplacementCharacter = 0xFFFD;

bool IsValidUtf8(std::string_view text);
// Replaces every invalid byte by U+FFFD.
std::string RepairUtf8(std::string_view text);

// Removes the first character from the text and returns it. The text must not be empty.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

// The length in UTF-16 units, in which the limits of names and messages are given.
size_t Utf16Length(std::string_view text);
// The longest start of the text with at most maxUnits that splits no character.
std::string_view CutToUtf16Length(std::string_view text, size_t maxUnits);

}  // namespace engine
