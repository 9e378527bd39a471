#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/TriangleBuffer.h"

namespace engine {

class Mesh;

// The data of a mesh on the graphics device.
struct MeshOnDevice {
  struct Part {
    uint32_t FirstCorner = 0;
    uint32_t Count = 0;
  };

  MeshOnDevice();

  TriangleBuffer Triangles;
  std::vector<Part> Parts;
  int BonesPerVertex = 1;  // highest number of bones for any vertex
  uint32_t Version = 0;
};

// The attribute locations of the vertices in the shaders.
enum VertexPlace { PlacePosition, PlaceNormal, PlaceUv, PlaceColor, PlaceBones, PlaceWeights };

// Uploads the mesh if it has changed, and selects it for drawing.
const MeshOnDevice& BindMesh(const Mesh& mesh);

}  // namespace engine
