/*
 * Draws a mesh that is bent by bones. OnCreate finds the bones by name if none were given, Draw
 * adds the mesh to the list, and AddBones supplies one matrix for each entry of Bones, in that
 * order.
 */
#include "engine/graphics/SkinnedMeshRenderer.h"

#include "engine/animation/FindBelow.h"
#include "engine/core/Time.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/MatrixBuffer.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::SkinnedMeshRenderer, "Engine.SkinnedMeshRenderer");

namespace engine {

void SkinnedMeshRenderer::OnCreate() {
  if (!Bones.empty() || !SharedMesh || !RootBone) return;
  for (const std::string& name : SharedMesh->BoneNames) {
    Bones.push_back(RootBone->Name() == name ? RootBone : FindBelow(*RootBone, name));
  }
}

Bounds SkinnedMeshRenderer::WorldBounds() const {
  const Object& root = RootBone ? *RootBone : GetObject();
  // Bounds that were set are relative to the root bone, the mesh's own box to this object.
  if (LocalBounds.extents != Vector3::Zero) return BoundsInWorld(LocalBounds, root.LocalToWorld());
  Bounds box = SharedMesh ? SharedMesh->Box : Bounds();
  // The box is extended, because arms and legs can reach out of the resting pose.
  const float reach = std::max({box.extents.x, box.extents.y, box.extents.z});
  // Extents of 0.3, 0.9 and 0.2 become 0.9 on all axes.
  box.extents = {reach, reach, reach};
  return BoundsInWorld(box, GetObject().LocalToWorld());
}

void SkinnedMeshRenderer::Draw(DrawList& list) const {
  m_DrawnIn = Time::Frame();
  if (SharedMesh && !Bones.empty()) list.AddSkinnedMesh(*this, *SharedMesh);
}

bool SkinnedMeshRenderer::IsSeen() const {
  // The previous frame counts too, as the question may come before the current frame is drawn.
  return m_DrawnIn >= Time::Frame() - 1;
}

void SkinnedMeshRenderer::AddBones(MatrixBuffer& matrices) const {
  for (std::size_t i = 0; i < Bones.size(); ++i) {
    // An empty entry uses the renderer's own object, so that later bones keep their index.
    const Object& bone = Bones[i] ? *Bones[i] : GetObject();
    const bool isBound = i < SharedMesh->BindPoses.size();
    // The bind pose acts first and takes a vertex from the mesh's space to the bone's.
    matrices.Add(isBound ? bone.LocalToWorld() * SharedMesh->BindPoses[i] : bone.LocalToWorld());
  }
}

}  // namespace engine
