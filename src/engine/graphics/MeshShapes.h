#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/reflect/Enum.h"

namespace engine {

// Simple shapes around the origin. Cube, sphere and quad have a width of 1. Capsule and cylinder
// have a width of 1 and a height of 2. The plane lies on the ground and is 10 wide. The quad is
// upright, and visible when looking towards +z.
ENUM(MeshShape, uint8_t, None, Cube, Sphere, Capsule, Cylinder, Plane, Quad, Count);

// The shared mesh of a shape. None for MeshShape::None.
Shared<Mesh> GetMesh(MeshShape shape);

}  // namespace engine
