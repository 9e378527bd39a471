#pragma once

#include <cmath>

#include "engine/math/Vector3.h"

namespace framework {

struct VectorExtensions {
  static bool IsNaN(const engine::Vector3& v) {
    return std::isnan(v.x) || std::isnan(v.y) || std::isnan(v.z);
  }
  static bool IsZero(const engine::Vector3& v) { return v.x == 0 && v.y == 0 && v.z == 0; }
  // Whether the vector has no horizontal part.
  static bool IsZeroXZ(const engine::Vector3& v) { return v.x == 0 && v.z == 0; }
};

}  // namespace framework
