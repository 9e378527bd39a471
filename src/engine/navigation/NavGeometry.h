#pragma once

#include <vector>

#include "engine/math/Bounds.h"
#include "engine/navigation/NavArea.h"

namespace engine {

// A parallelogram, given by its first corner and the two sides that start there.
struct NavPatch {
  Vector3 Corner;
  Vector3 SideA;
  Vector3 SideB;

  Bounds GetBounds() const;
};

// The floors and blocks of a navigation mesh, in world coordinates.
struct NavGeometry {
  struct Floor {
    NavPatch Patch;
    NavArea Area = NavArea::Walkable;
  };
  // Sets the area of all floors within its patch, seen from above, and between two heights.
  struct Block {
    NavPatch Patch;
    float Bottom = 0;
    float Top = 0;
    NavArea Area = NavArea::NotWalkable;
  };
  std::vector<Floor> Floors;
  std::vector<Block> Blocks;
  float AgentRadius = 0;  // distance that agents keep from the edges of floors
};

}  // namespace engine
