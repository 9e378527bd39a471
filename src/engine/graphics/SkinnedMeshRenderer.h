#pragma once

#include "engine/core/Object.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

namespace engine {

class MatrixBuffer;

// Shows a mesh whose vertices are moved by other objects, its bones.
class SkinnedMeshRenderer : public Renderer {
 public:
  Shared<Mesh> SharedMesh;
  // In the order of the mesh's bone indexes. If empty, the bones are found by the names in the
  // mesh, below the root bone.
  std::vector<Ref<Object>> Bones;
  Ref<Object> RootBone;  // the bounding box moves with it; none: with this object
  // A bounding box for all poses, relative to the root bone. If empty, a box around the mesh with
  // some margin is used.
  Bounds LocalBounds;

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;
  void OnCreate() override;

  // Adds the transformation from the mesh to the world for each bone.
  void AddBones(MatrixBuffer& matrices) const;
  // Whether a camera has drawn it in this frame or in the one before.
  bool IsSeen() const;

  FIELDS(BASE(Renderer), SharedMesh, Bones, RootBone, LocalBounds)

 private:
  mutable int64_t m_DrawnIn = -2;  // last frame in which it was drawn
};

}  // namespace engine
