#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector3.h"
#include "engine/navigation/NavArea.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A wall, house or fence. Place it below the object of the NavMesh. Floors inside its box get the
// block's area. Use NavObstacle for things that appear and disappear during play.
class NavBlock : public Component {
 public:
  Vector3 Center;
  Vector3 Size = Vector3::One;
  NavArea Area = NavArea::NotWalkable;

  FIELDS(Center, Size, Area)
};

}  // namespace engine
