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

// Asks for active colliders, triggers included, by place and layer.
class Physics {
 public:
  // Fills the caller's buffer, in no order, and returns how many it holds now; what does not fit is
  // left out.
  static int OverlapSphere(const Vector3& center, float radius, uint32_t layers,
                           std::span<Ref<Collider>> found);
  // The nearest along the ray, of those that count.
  static std::optional<RayHit> CastRay(const Ray& ray, float length, uint32_t layers = AllLayers,
                                       bool (*counts)(Collider& body) = nullptr);
};

}  // namespace engine
