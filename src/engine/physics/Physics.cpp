/*
 * Answers searches for colliders in a ball or along a ray. Both take candidates from the collider
 * world by their bounds, which also brings changed shapes up to date, and then test the layer and
 * the exact shape.
 */
#include "engine/physics/Physics.h"

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/physics/ColliderWorld.h"

namespace engine {
namespace {

constexpr float LongestRay = 1e5f;  // for requests without a limit

bool IsOn(const Collider& collider, uint32_t layers) {
  return (LayerMask(collider.GetObject().Layer()) & layers) != 0;
}

}  // namespace

int Physics::OverlapSphere(const Vector3& center, float radius, uint32_t layers,
                           std::span<Ref<Collider>> found) {
  const Shape ball = Shape::Ball(center, radius);
  std::size_t count = 0;
  for (Collider* collider : Local<ColliderWorld>().FindNear(ball.GetBounds())) {
    if (count == found.size()) break;
    if (IsOn(*collider, layers) && collider->m_Shape.Overlaps(ball)) found[count++] = collider;
  }
  return int(count);
}

std::optional<RayHit> Physics::CastRay(const Ray& ray, float length, uint32_t layers,
                                       bool (*counts)(Collider& body)) {
  Bounds way(ray.origin, Vector3::Zero);
  // The limit keeps these bounds finite. The distance check below still uses the full length.
  way.Encapsulate(ray.At(std::min(length, LongestRay)));
  std::optional<RayHit> nearest;
  for (Collider* collider : Local<ColliderWorld>().FindNear(way)) {
    if (!IsOn(*collider, layers)) continue;
    const std::optional<float> distance = collider->m_Shape.Intersect(ray);
    // The limit shrinks with each hit: after one at 7, another at 9 is skipped and one at 4
    // replaces it.
    if (!distance || *distance > (nearest ? nearest->Distance : length)) continue;
    // Asked last, so the filter does not see every collider on the ray. It must not search the
    // world itself, because that would invalidate the list in this loop.
    if (counts != nullptr && !counts(*collider)) continue;
    nearest = RayHit{collider, ray.At(*distance), *distance};
  }
  return nearest;
}

}  // namespace engine
