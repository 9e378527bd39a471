#pragma once

#include <cstdint>

#include "engine/core/Application.h"
#include "engine/math/Random.h"

namespace battle {

inline constexpr int32_t NoSeed = -1;

// The random generator of the rules. Code that only displays something must not use it.
inline engine::Random& RuleDice() {
  return engine::Local<engine::Random>();
}

// During its lifetime the rules draw from a given seed. Afterwards the generator continues where it
// was before. Objects may be nested. Never keep one across a wait.
class SeededDraws {
 public:
  // Draws a new seed first, which advances the outer generator by exactly one draw.
  SeededDraws() : SeededDraws(RuleDice().NextInt(0, INT32_MAX)) {}
  // With NoSeed it does nothing.
  explicit SeededDraws(int32_t seed) : m_Seed(seed), m_Saved(RuleDice().GetState()) {
    if (m_Seed != NoSeed) RuleDice().Seed(m_Seed);
  }
  ~SeededDraws() {
    if (m_Seed != NoSeed) RuleDice().SetState(m_Saved);
  }
  SeededDraws(const SeededDraws&) = delete;
  SeededDraws& operator=(const SeededDraws&) = delete;

  int32_t Seed() const { return m_Seed; }

 private:
  int32_t m_Seed;
  engine::Random::State m_Saved;
};

}  // namespace battle
