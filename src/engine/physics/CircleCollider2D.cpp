/*
 * Keeps a list of the enabled circles of each application, and searches it from start to end for
 * the circle at a point.
 */
#include "engine/physics/CircleCollider2D.h"

#include <vector>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(CircleCollider2D, "Engine.CircleCollider2D");

namespace {

struct ActiveCircles {
  std::vector<CircleCollider2D*> Circles;
};

}  // namespace

void CircleCollider2D::OnEnable() {
  Local<ActiveCircles>().Circles.push_back(this);
}

void CircleCollider2D::OnDisable() {
  std::erase(Local<ActiveCircles>().Circles, this);
}

Ref<CircleCollider2D> CircleCollider2D::FindAt(const Vector2& point) {
  CircleCollider2D* nearest = nullptr;
  float nearestDistance = 0;
  for (CircleCollider2D* circle : Local<ActiveCircles>().Circles) {
    const Object& object = circle->GetObject();
    const float distance = (object.ToWorld(Vector3(circle->Offset)).XY() - point).Length();
    // Only the x scale counts, so the area stays round. A point exactly on the edge is inside.
    if (distance > circle->Radius * object.LossyScale().x) continue;
    // At equal distances the circle that was enabled first wins.
    if (nearest != nullptr && distance >= nearestDistance) continue;
    nearest = circle;
    nearestDistance = distance;
  }
  return nearest;
}

}  // namespace engine
