#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/math/Mathf.h"

namespace engine {

// A colour with its opacity, each member 0..1.
struct Color {
  float r = 0.0f;
  float g = 0.0f;
  float b = 0.0f;
  float a = 1.0f;

  static const Color White, Black, Grey, Red, Green, Blue, Yellow, Cyan, Magenta, Clear;

  constexpr Color() = default;
  constexpr Color(float r, float g, float b, float a = 1.0f) : r(r), g(g), b(b), a(a) {}

  static constexpr Color FromBytes(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) {
    return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
  }
  // "#rgb", "#rgba", "#rrggbb", "#rrggbbaa" or a common name such as "orange".
  static std::optional<Color> TryParseHtml(std::string_view text);

  constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
  // The colour as pixels and vertices store it: the bytes r, g, b, a in this order.
  constexpr uint32_t Packed() const {
    const auto byte = [](float value) {
      return static_cast<uint32_t>(Clamp01(value) * 255 + 0.5f);
    };
    return byte(r) | byte(g) << 8 | byte(b) << 16 | byte(a) << 24;
  }

  constexpr bool operator==(const Color&) const = default;
};

inline constexpr Color Color::White{1, 1, 1};
inline constexpr Color Color::Black{0, 0, 0};
inline constexpr Color Color::Grey{0.5f, 0.5f, 0.5f};
inline constexpr Color Color::Red{1, 0, 0};
inline constexpr Color Color::Green{0, 1, 0};
inline constexpr Color Color::Blue{0, 0, 1};
inline constexpr Color Color::Yellow{1, 1, 0};
inline constexpr Color Color::Cyan{0, 1, 1};
inline constexpr Color Color::Magenta{1, 0, 1};
inline constexpr Color Color::Clear{0, 0, 0, 0};

// Multiplies the components, which tints one colour with the other.
constexpr Color operator*(const Color& x, const Color& y) {
  return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
}

constexpr Color Lerp(const Color& from, const Color& to, float t) {
  return {Lerp(from.r, to.r, t), Lerp(from.g, to.g, t), Lerp(from.b, to.b, t),
          Lerp(from.a, to.a, t)};
}

}  // namespace engine
