#pragma once

#include "engine/core/Object.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/Renderer.h"

namespace engine {

class MatrixBuffer;

// Shows a mesh whose vertices follow other objects, its bones.
class SkinnedMeshRenderer : public Renderer {
 public:
  Shared<Mesh> SharedMesh;
  // In the order in which the mesh counts them. Where none are given, they are found by the mesh's
  // bone names below the root bone.
  std::vector<Ref<Object>> Bones;
  Ref<Object> RootBone;  // the box moves with it; none: with this object
  // Room for all poses, in the root bone's space; empty: the mesh's own box with some room.
  Bounds LocalBounds;

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;
  void OnCreate() override;

  // For each bone, from the mesh's space to the world.
  void AddBones(MatrixBuffer& matrices) const;
  // Whether a camera has drawn it in this frame or the one before.
  bool IsSeen() const;

  FIELDS(BASE(Renderer), SharedMesh, Bones, RootBone, LocalBounds)

 private:
  mutable int64_t m_DrawnIn = -2;  // the frame
};

}  // namespace engine
