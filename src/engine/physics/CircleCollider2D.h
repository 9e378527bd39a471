#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A circle in the interface that can be searched for by position.
class CircleCollider2D : public Component {
 public:
  Vector2 Offset;
  float Radius = 0.5f;

  // The active circle at a point of the screen, in the interface's world units. If several overlap,
  // the one whose centre is nearest.
  static Ref<CircleCollider2D> FindAt(const Vector2& point);

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(Offset, Radius)
};

}  // namespace engine
