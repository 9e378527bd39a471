#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/navigation/NavArea.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A rectangle of ground around its object, along the object's x and z axes. Place it below the
// object of the NavMesh. A tilted floor is a ramp.
class NavFloor : public Component {
 public:
  Vector2 Size{10, 10};
  NavArea Area = NavArea::Walkable;

  FIELDS(Size, Area)
};

}  // namespace engine
