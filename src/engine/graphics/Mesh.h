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

// The bones that move one vertex, as indices of a renderer's bone list, and by how much.
struct BoneWeight {
  std::array<uint16_t, 4> Bones{};
  std::array<float, 4> Weights{};
};

// A surface of triangles, clockwise seen from their front. Its lists may be filled and changed at
// any time; lists that are shorter than Vertices count as not given. Call Changed() afterwards.
class Mesh : public Asset {
 public:
  std::vector<Vector3> Vertices;
  std::vector<Vector3> Normals;
  std::vector<Vector2> Uvs;
  std::vector<Vector2> Uvs2;
  std::vector<Color> Colors;
  // Three indices a triangle; each part is drawn with a material of its own.
  std::vector<std::vector<uint32_t>> SubMeshes;

  std::vector<BoneWeight> BoneWeights;
  // For each bone: from the mesh's space to the bone's, as it was when the mesh was made.
  std::vector<Matrix4> BindPoses;
  std::vector<std::string> BoneNames;  // as a file gives them

  Bounds Box;

  void Clear();
  // Also brings Box up to date.
  void Changed();
  void CalculateNormals();
  uint32_t Version() const { return m_Version; }

  DeviceCopy<MeshOnDevice> OnDevice;  // the renderer's

 private:
  uint32_t m_Version = 1;
};

}  // namespace engine
