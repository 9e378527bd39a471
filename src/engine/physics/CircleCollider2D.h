#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A round spot of the interface that a pointer can be tested against.
class CircleCollider2D : public Component {
 public:
  Vector2 Offset;
  float Radius = 0.5f;

  // The active circle under a point of the screen, in the world units of the interface; where
  // several overlap, the one whose centre is nearest.
  static Ref<CircleCollider2D> FindAt(const Vector2& point);

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(Offset, Radius)
};

}  // namespace engine
