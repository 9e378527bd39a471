#pragma once

#include "engine/core/Application.h"
#include "engine/math/Random.h"

namespace presentation {

// Draws for what is only shown. The rules have a generator of their own, whose draws clients
// replay.
inline engine::Random& ShowRandom() {
  struct Generator : engine::Random {};
  return engine::Local<Generator>();
}

}  // namespace presentation
