#pragma once

#include <array>
#include <cstdint>

#include "engine/math/Vector3.h"

namespace engine {

// Draws the same numbers from the same seed on every machine.
class Random {
 public:
  // Saved to replay or resume a row of draws.
  using State = std::array<uint32_t, 4>;

  explicit Random(int32_t seed = 0) { Seed(seed); }
  void Seed(int32_t seed);
  const State& GetState() const { return m_State; }
  void SetState(const State& state) { m_State = state; }

  // From min up to, not including, max; min when there is nothing between them.
  int32_t NextInt(int32_t min, int32_t max);
  // Both ends included.
  float NextFloat() { return NextFloat(0.0f, 1.0f); }
  float NextFloat(float min, float max);
  // Anywhere within a radius of 1, all places alike.
  Vector2 NextInDisc();
  Vector3 NextInSphere();

 private:
  uint32_t Next();
  // -1..1 in equal steps.
  float NextCoordinate();

  State m_State;
};

}  // namespace engine
