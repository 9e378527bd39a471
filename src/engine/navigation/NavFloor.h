#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector2.h"
#include "engine/navigation/NavArea.h"
#include "engine/reflect/Fields.h"

namespace engine {

// Ground for the navigation mesh above it among the objects: a rectangle around its object, in the
// plane of its x and z axes. A tilted one is a ramp.
class NavFloor : public Component {
 public:
  Vector2 Size{10, 10};
  NavArea Area = NavArea::Walkable;

  FIELDS(Size, Area)
};

}  // namespace engine
