#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/TriangleBuffer.h"

namespace engine {

class Mesh;

// What the graphics device has of a mesh.
struct MeshOnDevice {
  struct Part {
    uint32_t FirstCorner = 0;
    uint32_t Count = 0;
  };

  MeshOnDevice();

  TriangleBuffer Triangles;
  std::vector<Part> Parts;
  int BonesPerVertex = 1;  // the most that any vertex follows
  uint32_t Version = 0;
};

// Where the shaders look for what a vertex has.
enum VertexPlace { PlacePosition, PlaceNormal, PlaceUv, PlaceColor, PlaceBones, PlaceWeights };

// Brings the device up to date with the mesh and selects it for drawing.
const MeshOnDevice& BindMesh(const Mesh& mesh);

}  // namespace engine
