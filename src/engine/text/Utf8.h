#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Text is UTF-8 everywhere; broken bytes count as one U+FFFD each and never stop anything.
namespace engine {

inline constexpr char32_t ReplacementCharacter = 0xFFFD;

bool IsValidUtf8(std::string_view text);
// The same text with U+FFFD in place of every broken byte.
std::string RepairUtf8(std::string_view text);

// Takes the first character off the text, which must not be empty.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& text, char32_t character);

// Lengths in UTF-16 units, by which names and messages are limited.
size_t Utf16Length(std::string_view text);
// The longest beginning of at most so many units that splits no character.
std::string_view CutToUtf16Length(std::string_view text, size_t maxUnits);

}  // namespace engine
