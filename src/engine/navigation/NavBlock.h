#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector3.h"
#include "engine/navigation/NavArea.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A wall, house or fence for the navigation mesh above it among the objects: the floors within the
// box become its area. For what comes and goes during play, see NavObstacle.
class NavBlock : public Component {
 public:
  Vector3 Center;
  Vector3 Size = Vector3::One;
  NavArea Area = NavArea::NotWalkable;

  FIELDS(Center, Size, Area)
};

}  // namespace engine
