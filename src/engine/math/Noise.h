#pragma once

namespace engine {

// Smooth noise over a plane, 0..1 around a mean of 0.5, which it has wherever x and y are whole.
float Noise(float x, float y);

}  // namespace engine
