#pragma once

#include "engine/graphics/Mesh.h"
#include "engine/reflect/Enum.h"

namespace engine {

// Simple bodies around the origin: cube, sphere and quad 1 wide, capsule and cylinder 1 wide and 2
// high, a plane 10 wide that lies on the ground. The quad stands upright and is seen by who looks
// along +z.
ENUM(MeshShape, uint8_t, None, Cube, Sphere, Capsule, Cylinder, Plane, Quad, Count);

// One mesh for all who ask; none for None.
Shared<Mesh> GetMesh(MeshShape shape);

}  // namespace engine
