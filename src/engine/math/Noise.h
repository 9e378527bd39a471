#pragma once

namespace engine {

// Smooth noise in two dimensions, from 0 to 1. It is exactly 0.5 wherever x and y are integers.
float Noise(float x, float y);

}  // namespace engine
