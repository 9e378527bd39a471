#pragma once

#include <array>
#include <cstdint>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/graphics/DeviceHandle.h"
#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"

namespace engine {

struct MeshOnDevice;

// The bones that move a vertex, as indexes into a renderer's list of bones, with their weights.
struct BoneWeight {
  std::array<uint16_t, 4> Bones{};
  std::array<float, 4> Weights{};
};

// A surface made of triangles, whose front has clockwise corners. The lists may be changed at any
// time; call Changed() afterwards. Lists that are shorter than Vertices are ignored.
class Mesh : public Asset {
 public:
  std::vector<Vector3> Vertices;
  std::vector<Vector3> Normals;
  std::vector<Vector2> Uvs;
  std::vector<Color> Colors;
  // Three indexes for each triangle. Each sub-mesh has its own material.
  std::vector<std::vector<uint32_t>> SubMeshes;

  std::vector<BoneWeight> BoneWeights;
  // For each bone, the transformation from the mesh to the bone in the pose in which the mesh was
  // made.
  std::vector<Matrix4> BindPoses;
  std::vector<std::string> BoneNames;  // from the file

  Bounds Box;

  void Clear();
  // Also updates Box.
  void Changed();
  void CalculateNormals();
  uint32_t Version() const { return m_Version; }

  DeviceCopy<MeshOnDevice> OnDevice;  // used by the renderer

 private:
  uint32_t m_Version = 1;
};

}  // namespace engine
