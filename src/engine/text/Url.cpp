/*
 * Builds an escaped copy byte by byte, so a character of several UTF-8 bytes becomes several
 * codes: "é" gives "%C3%A9".
 */
#include "engine/text/Url.h"

namespace engine {

std::string EscapeUrl(std::string_view text) {
  static constexpr std::string_view Kept =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
  static constexpr char Digits[] = "0123456789ABCDEF";
  std::string escaped;
  for (const char character : text) {
    if (Kept.find(character) != std::string_view::npos) {
      escaped += character;
    } else {
      // Without the cast, a negative char would give a negative index.
      escaped += {'%', Digits[uint8_t(character) >> 4], Digits[character & 15]};
    }
  }
  return escaped;
}

}  // namespace engine
