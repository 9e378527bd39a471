/*
 * Finds the axis-aligned box of a parallelogram by growing it over all four corners.
 */
#include "engine/navigation/NavGeometry.h"

namespace engine {

Bounds NavPatch::GetBounds() const {
  Bounds bounds(Corner, Vector3::Zero);
  bounds.Encapsulate(Corner + SideA);
  bounds.Encapsulate(Corner + SideB);
  bounds.Encapsulate(Corner + SideA + SideB);
  return bounds;
}

}  // namespace engine
