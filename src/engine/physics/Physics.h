#pragma once

#include <cstdint>
#include <optional>
#include <span>

#include "engine/core/Layers.h"
#include "engine/core/Ref.h"
#include "engine/math/Ray.h"

namespace engine {

class Collider;

struct RayHit {
  Ref<Collider> Body;
  Vector3 Point;
  float Distance = 0;
};

// Finds active colliders by position and layer, including triggers.
class Physics {
 public:
  // Writes the colliders to the caller's buffer, in any order, and returns their number. If the
  // buffer is full, the others are left out.
  static int OverlapSphere(const Vector3& center, float radius, uint32_t layers,
                           std::span<Ref<Collider>> found);
  // The nearest collider along the ray that passes the filter.
  static std::optional<RayHit> CastRay(const Ray& ray, float length, uint32_t layers = AllLayers,
                                       bool (*counts)(Collider& body) = nullptr);
};

}  // namespace engine
