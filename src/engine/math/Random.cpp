#include "engine/math/Random.h"

#include <bit>

namespace engine {

// Uses only integers and steps that every processor rounds in the same way. The distributions of
// the standard library differ between platforms.

void Random::Seed(int32_t seed) {
  // Splitmix, so that similar seeds give very different numbers.
  uint64_t mixed = static_cast<uint32_t>(seed);
  for (uint32_t& part : m_State) {
    mixed += 0x9e3779b97f4a7c15u;
    uint64_t bits = mixed;
    bits = (bits ^ bits >> 30) * 0xbf58476d1ce4e5b9u;
    bits = (bits ^ bits >> 27) * 0x94d049bb133111ebu;
    part = static_cast<uint32_t>(bits >> 32);
  }
}

// Xoshiro128**.
uint32_t Random::Next() {
  auto& [a, b, c, d] = m_State;
  const uint32_t number = std::rotl(b * 5, 7) * 9;
  const uint32_t shifted = b << 9;
  c ^= a;
  d ^= b;
  b ^= c;
  a ^= d;
  c ^= shifted;
  d = std::rotl(d, 11);
  return number;
}

int32_t Random::NextInt(int32_t min, int32_t max) {
  // Always draws one number, so that an empty range does not change the following numbers.
  const uint64_t number = Next();
  if (max <= min) return min;
  const uint64_t count = static_cast<uint32_t>(max) - static_cast<uint32_t>(min);
  return static_cast<int32_t>(static_cast<uint32_t>(min) + (number * count >> 32));
}

float Random::NextFloat(float min, float max) {
  constexpr double Last = (1 << 24) - 1;
  const double share = (Next() >> 8) / Last;
  return static_cast<float>(min + (double{max} - min) * share);
}

float Random::NextCoordinate() {
  constexpr int32_t One = 1 << 23;
  return static_cast<float>(static_cast<int32_t>(Next() >> 8) - One) / One;
}

Vector2 Random::NextInDisc() {
  for (;;) {
    const float x = NextCoordinate();
    const float y = NextCoordinate();
    if (const Vector2 point{x, y}; point.LengthSquared() <= 1.0f) return point;
  }
}

Vector3 Random::NextInSphere() {
  for (;;) {
    const float x = NextCoordinate();
    const float y = NextCoordinate();
    const float z = NextCoordinate();
    if (const Vector3 point{x, y, z}; point.LengthSquared() <= 1.0f) return point;
  }
}

}  // namespace engine
