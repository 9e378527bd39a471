/*
 * Reads and writes UTF-8 and counts it in UTF-16 units. Decode judges the first character, and the
 * functions that walk a text cut off what it has read until nothing is left. Because a broken
 * character has length 1, each walk advances and resumes at the very next byte.
 */
#include "engine/text/Utf8.h"

namespace engine {

namespace {

struct Decoded {
  char32_t character;
  size_t length;
  bool isValid;
};

constexpr Decoded Broken{ReplacementCharacter, 1, false};

// The text must not be empty.
Decoded Decode(std::string_view text) {
  const auto first = static_cast<unsigned char>(text[0]);
  if (first < 0x80) return {first, 1, true};
  const size_t length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  // 0xC0 and 0xC1 could begin only overlong forms, and the bytes from 0x80 to 0xBF are
  // continuations without a beginning.
  if (first < 0xC2 || first > 0xF4 || text.size() < length) return Broken;
  // Keeps the payload bits of the first byte: 0x1F for length 2, 0x0F for 3 and 0x07 for 4.
  char32_t character = first & (0x7F >> length);
  for (size_t i = 1; i < length; ++i) {
    const auto next = static_cast<unsigned char>(text[i]);
    if ((next & 0xC0) != 0x80) return Broken;
    character = character << 6 | (next & 0x3F);
  }
  // The bytes E0 80 AF would give 0x2F, which fits in one byte, so this form is refused.
  const bool isOverlong = character < (length == 4 ? 0x10000u : length == 3 ? 0x800u : 0x80u);
  const bool isSurrogate = character >= 0xD800 && character < 0xE000;
  if (isOverlong || isSurrogate || character > 0x10FFFF) return Broken;
  return {character, length, true};
}

size_t Utf16Units(char32_t character) {
  return character > 0xFFFF ? 2 : 1;
}

}  // namespace

bool IsValidUtf8(std::string_view text) {
  while (!text.empty()) {
    const Decoded next = Decode(text);
    if (!next.isValid) return false;
    text.remove_prefix(next.length);
  }
  return true;
}

std::string RepairUtf8(std::string_view text) {
  std::string repaired;
  // The result can still grow beyond this, because U+FFFD takes three bytes in place of one.
  repaired.reserve(text.size());
  while (!text.empty()) AppendCharacter(repaired, TakeCharacter(text));
  return repaired;
}

char32_t TakeCharacter(std::string_view& text) {
  const Decoded next = Decode(text);
  text.remove_prefix(next.length);
  return next.character;
}

void AppendCharacter(std::string& text, char32_t character) {
  const auto append = [&](char32_t byte) { text.push_back(static_cast<char>(byte)); };
  if (character < 0x80) {
    append(character);
  } else if (character < 0x800) {
    append(0xC0 | character >> 6);
    append(0x80 | (character & 0x3F));
  } else if (character < 0x10000) {
    append(0xE0 | character >> 12);
    append(0x80 | (character >> 6 & 0x3F));
    append(0x80 | (character & 0x3F));
  } else {
    append(0xF0 | character >> 18);
    append(0x80 | (character >> 12 & 0x3F));
    append(0x80 | (character >> 6 & 0x3F));
    append(0x80 | (character & 0x3F));
  }
}

size_t Utf16Length(std::string_view text) {
  size_t units = 0;
  while (!text.empty()) units += Utf16Units(TakeCharacter(text));
  return units;
}

std::string_view CutToUtf16Length(std::string_view text, size_t maxUnits) {
  std::string_view rest = text;
  size_t length = 0;
  while (!rest.empty()) {
    const size_t units = Utf16Units(TakeCharacter(rest));
    // A character above U+FFFF needs two units, so with one unit left the cut comes before it.
    if (units > maxUnits) break;
    maxUnits -= units;
    length = text.size() - rest.size();
  }
  return text.substr(0, length);
}

}  // namespace engine
