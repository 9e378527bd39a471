#include "engine/math/Noise.h"

#include <cstdint>

#include "engine/math/Vector2.h"

namespace engine {

namespace {

// The height of the slope through a grid corner, at an offset from that corner.
float SlopeAt(int32_t column, int32_t row, Vector2 way) {
  constexpr float Diagonal = 0.70710678f;
  constexpr Vector2 Slopes[] = {{1, 0},  {Diagonal, Diagonal},   {0, 1},  {-Diagonal, Diagonal},
                                {-1, 0}, {-Diagonal, -Diagonal}, {0, -1}, {Diagonal, -Diagonal}};
  uint32_t hash =
      static_cast<uint32_t>(column) * 0x9e3779b1u ^ static_cast<uint32_t>(row) * 0x85ebca77u;
  hash = (hash ^ hash >> 15) * 0x2c1b3c6du;
  return Dot(Slopes[hash >> 29], way);
}

float Smooth(float t) {
  return t * t * t * (t * (t * 6.0f - 15.0f) + 10.0f);
}

}  // namespace

float Noise(float x, float y) {
  const float left = std::floor(x);
  const float bottom = std::floor(y);
  // Wrapped, so that distant positions do not exceed the range of integers.
  const auto column = static_cast<int32_t>(std::fmod(left, 65536.0f));
  const auto row = static_cast<int32_t>(std::fmod(bottom, 65536.0f));
  const Vector2 way{x - left, y - bottom};
  const float right = Smooth(way.x);
  const float low = LerpUnclamped(SlopeAt(column, row, way),
                                  SlopeAt(column + 1, row, way - Vector2::Right), right);
  const float high = LerpUnclamped(SlopeAt(column, row + 1, way - Vector2::Up),
                                   SlopeAt(column + 1, row + 1, way - Vector2::One), right);
  // The heights are at most the square root of one half.
  return Clamp01(0.5f + LerpUnclamped(low, high, Smooth(way.y)) * 0.70710678f);
}

}  // namespace engine
