#pragma once

#include <vector>

#include "engine/math/Bounds.h"
#include "engine/navigation/NavArea.h"

namespace engine {

// A flat piece of the world with four corners: two of its sides start at the first one.
struct NavPatch {
  Vector3 Corner;
  Vector3 SideA;
  Vector3 SideB;

  Bounds GetBounds() const;
};

// What a navigation mesh is made of, in the world.
struct NavGeometry {
  struct Floor {
    NavPatch Patch;
    NavArea Area = NavArea::Walkable;
  };
  // Changes the floors within its patch, seen from above, and between two heights.
  struct Block {
    NavPatch Patch;
    float Bottom = 0;
    float Top = 0;
    NavArea Area = NavArea::NotWalkable;
  };
  std::vector<Floor> Floors;
  std::vector<Block> Blocks;
  float AgentRadius = 0;  // how far agents keep from the edges of floors
};

}  // namespace engine
