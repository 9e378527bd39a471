#pragma once

#include "engine/core/Application.h"
#include "engine/math/Random.h"

namespace presentation {

// The random generator for the display. The rules have their own generator, because clients must
// repeat its numbers.
inline engine::Random& ShowRandom() {
  struct Generator : engine::Random {};
  return engine::Local<Generator>();
}

}  // namespace presentation
