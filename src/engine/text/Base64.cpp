/*
 * Converts bytes to Base64 text and back, three bytes to four letters, through a shared alphabet
 * in which the position of a letter is its 6-bit value.
 */
#include "engine/text/Base64.h"

#include <cstdint>

namespace engine {

namespace {

constexpr std::string_view Letters =
    "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

}  // namespace

std::string EncodeBase64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (size_t i = 0; i < bytes.size(); i += 3) {
    uint32_t three = 0;
    for (size_t j = i; j < i + 3; ++j) {
      three = three << 8 | (j < bytes.size() ? static_cast<unsigned char>(bytes[j]) : 0);
    }
    for (int shift = 18; shift >= 0; shift -= 6) text += Letters[three >> shift & 0x3f];
  }
  // One left-over byte needs two fill characters and two need one. The outer remainder turns 3
  // into 0 for whole groups and for empty input.
  const size_t missing = (3 - bytes.size() % 3) % 3;
  text.replace(text.size() - missing, missing, missing, '=');
  return text;
}

std::optional<std::string> DecodeBase64(std::string_view text) {
  std::string bytes;
  bytes.reserve(text.size() / 4 * 3);
  uint32_t bits = 0;
  size_t letters = 0;
  size_t fill = 0;
  for (const char c : text) {
    if (c == ' ' || c == '\t' || c == '\r' || c == '\n') continue;
    if (c == '=') {
      ++fill;
      continue;
    }
    const size_t value = Letters.find(c);
    if (value == std::string_view::npos || fill > 0) return std::nullopt;
    bits = bits << 6 | static_cast<uint32_t>(value);
    // The first of four letters completes no byte, and each of the others completes one.
    const size_t place = letters++ % 4;
    // Old bits may run out at the top, as only the lowest 12 matter. For "TQ==" the values 19 and
    // 16 give 1232, and 1232 >> 4 is 77, an M.
    if (place > 0) bytes += static_cast<char>(bits >> (6 - 2 * place));
  }
  if (fill > 2 || (letters + fill) % 4 != 0) return std::nullopt;
  return bytes;
}

}  // namespace engine
