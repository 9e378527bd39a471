#include "engine/text/PlayerText.h"

#include <algorithm>
#include <utility>

#include "engine/text/RichText.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

constexpr char32_t Ellipsis = 0x2026;
// Limits the time for a text that consists mostly of blanks. No character takes more than three
// bytes per unit.
constexpr std::size_t BytesReadPerUnit = 8;

struct Range {
  char32_t First;
  char32_t Last;
};

// Control characters, blanks of any width, line separators, marks for the writing direction, and
// letters without a shape.
constexpr Range Blanks[] = {{0, 0x20},        {0x7F, 0xA0},     {0x115F, 0x1160}, {0x1680, 0x1680},
                            {0x2000, 0x200A}, {0x2028, 0x202F}, {0x205F, 0x206F}, {0x2800, 0x2800},
                            {0x3000, 0x3000}, {0x3164, 0x3164}, {0xFFA0, 0xFFA0}};

// Characters that only change how others are joined, broken or drawn, and some that fonts leave
// empty.
constexpr Range Unseen[] = {
    {0xAD, 0xAD},       {0x34F, 0x34F},     {0x61C, 0x61C},     {0x17B4, 0x17B5},
    {0x180B, 0x180F},   {0x200B, 0x200F},   {0xFB37, 0xFB37},   {0xFB3D, 0xFB3D},
    {0xFB3F, 0xFB3F},   {0xFB42, 0xFB42},   {0xFB45, 0xFB45},   {0xFE00, 0xFE0F},
    {0xFEFF, 0xFEFF},   {0xFFF0, 0xFFFB},   {0x11D45, 0x11D45}, {0x11D97, 0x11D97},
    {0x1BCA0, 0x1BCA3}, {0x1D159, 0x1D159}, {0x1D173, 0x1D17A}, {0xE0000, 0xE0FFF}};

template <std::size_t Count>
bool IsIn(const Range (&ranges)[Count], char32_t c) {
  return std::ranges::any_of(ranges, [c](Range each) { return c >= each.First && c <= each.Last; });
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
    const bool isBlank = IsIn(Blanks, character);
    if (!hasReadEnough && (isBlank || IsIn(Unseen, character))) {
      needsBlank |= isBlank && !line.empty();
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
