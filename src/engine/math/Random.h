#pragma once

#include <array>
#include <cstdint>

#include "engine/math/Vector3.h"

namespace engine {

// A random generator that gives the same numbers for the same seed on every machine.
class Random {
 public:
  // Save the state to repeat or to continue a sequence.
  using State = std::array<uint32_t, 4>;

  explicit Random(int32_t seed = 0) { Seed(seed); }
  void Seed(int32_t seed);
  const State& GetState() const { return m_State; }
  void SetState(const State& state) { m_State = state; }

  // At least min and below max. Returns min if there is nothing in between.
  int32_t NextInt(int32_t min, int32_t max);
  // Both limits are included.
  float NextFloat() { return NextFloat(0.0f, 1.0f); }
  float NextFloat(float min, float max);
  // A random point within a radius of 1, evenly distributed.
  Vector2 NextInDisc();
  Vector3 NextInSphere();

 private:
  uint32_t Next();
  // A random value from -1 to 1.
  float NextCoordinate();

  State m_State;
};

}  // namespace engine
