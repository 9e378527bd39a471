#include "engine/text/PlayerText.h"

#include <utility>

#include "engine/text/RichText.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

constexpr char32_t Ellipsis = 0x2026;
// Limits the time for a text that consists mostly of blanks. No character takes more than three
// bytes per unit.
constexpr std::size_t BytesReadPerUnit = 8;

// True for control characters, blanks of any width, line separators, and marks for the writing
// direction.
bool IsBlank(char32_t c) {
  return c <= 0x20 || (c >= 0x7F && c <= 0xA0) || (c >= 0x2000 && c <= 0x200A) ||
         (c >= 0x2028 && c <= 0x202F) || (c >= 0x205F && c <= 0x206F) || c == 0x3000;
}

bool HasNoWidth(char32_t c) {
  return (c >= 0x200B && c <= 0x200F) || c == 0xFEFF;
}

}  // namespace

std::string CleanLine(std::string_view text, std::size_t maxUnits) {
  std::string line;
  std::size_t units = 0;
  bool needsBlank = false;
  const std::size_t size = text.size();
  while (!text.empty()) {
    const bool hasReadEnough = size - text.size() > maxUnits * BytesReadPerUnit;
    const char32_t character = TakeCharacter(text);
    if (!hasReadEnough && (IsBlank(character) || HasNoWidth(character))) {
      needsBlank |= IsBlank(character) && !line.empty();
      continue;
    }
    units += (character > 0xFFFF ? 2 : 1) + (needsBlank ? 1 : 0);
    if (hasReadEnough || units > maxUnits) {
      AppendCharacter(line, Ellipsis);
      break;
    }
    if (std::exchange(needsBlank, false)) line += ' ';
    AppendCharacter(line, character);
  }
  return line;
}

std::string SafeLine(std::string_view text, std::size_t maxUnits) {
  return EscapeMarkup(CleanLine(text, maxUnits));
}

}  // namespace engine
