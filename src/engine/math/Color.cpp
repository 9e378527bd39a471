/*
 * Turns colour text into a Color. A leading # selects the hexadecimal parser, and other text is
 * looked up in a table of names. Both ways build bytes first, and text that fits neither form
 * gives no value.
 */
#include "engine/math/Color.h"

#include <array>

#include "engine/text/Strings.h"

namespace engine {

namespace {

struct NamedColor {
  std::string_view name;
  uint32_t rgb;
};

constexpr NamedColor NamedColors[] = {
    {"aqua", 0x00ffff},    {"black", 0x000000},   {"blue", 0x0000ff},      {"brown", 0xa52a2a},
    {"cyan", 0x00ffff},    {"fuchsia", 0xff00ff}, {"darkblue", 0x0000a0},  {"green", 0x008000},
    {"gray", 0x808080},    {"grey", 0x808080},    {"lightblue", 0xadd8e6}, {"lime", 0x00ff00},
    {"magenta", 0xff00ff}, {"maroon", 0x800000},  {"navy", 0x000080},      {"olive", 0x808000},
    {"orange", 0xffa500},  {"purple", 0x800080},  {"red", 0xff0000},       {"silver", 0xc0c0c0},
    {"teal", 0x008080},    {"white", 0xffffff},   {"yellow", 0xffff00},
};

// Changes ASCII letters only, whatever the locale.
char Lower(char c) {
  return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 32) : c;
}

// Returns -1 for anything but a hexadecimal digit, which ParseHex takes as failure.
int HexDigit(char c) {
  c = Lower(c);
  return c >= '0' && c <= '9' ? c - '0' : c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

std::optional<Color> ParseHex(std::string_view digits) {
  const bool isShort = digits.size() == 3 || digits.size() == 4;
  if (!isShort && digits.size() != 6 && digits.size() != 8) return std::nullopt;
  // Opacity stays at 255 unless a fourth component overwrites it.
  std::array<uint8_t, 4> bytes{0, 0, 0, 255};
  const size_t width = isShort ? 1 : 2;
  for (size_t i = 0; i * width < digits.size(); ++i) {
    const int high = HexDigit(digits[i * width]);
    // With a width of 1 this reads the same digit as high, so "f80" means "ff8800": 8 becomes 8 *
    // 16 + 8 = 136.
    const int low = HexDigit(digits[i * width + width - 1]);
    if (high < 0 || low < 0) return std::nullopt;
    bytes[i] = static_cast<uint8_t>(high * 16 + low);
  }
  return Color::FromBytes(bytes[0], bytes[1], bytes[2], bytes[3]);
}

}  // namespace

// Names must match as a whole, apart from case, and are opaque. A lone "#" fails because ParseHex
// accepts only 3, 4, 6 or 8 digits.
std::optional<Color> Color::TryParseHtml(std::string_view text) {
  if (text.starts_with('#')) return ParseHex(text.substr(1));
  for (const auto& [name, rgb] : NamedColors) {
    if (EqualsIgnoreCase(text, name)) {
      return FromBytes(rgb >> 16 & 0xff, rgb >> 8 & 0xff, rgb & 0xff);
    }
  }
  return std::nullopt;
}

}  // namespace engine
