#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/graphics/SkinnedMeshRenderer.h"

namespace presentation {

// Merges the parts of a body into one mesh for the body's skeleton, and their textures into one
// atlas. Offsets are shares of the atlas. Throws if a part does not fit, or uses a joint that the
// body does not have.
class ActorBakeInformation {
 public:
  using Renderers = std::span<const engine::Ref<engine::SkinnedMeshRenderer>>;

  // Starts a new body. It has the joints of `skinnedMesh`, which are searched for by name in
  // `baseBones`.
  void SetBaseSkinnedMesh(std::span<const engine::Ref<engine::Object>> baseBones,
                          const engine::SkinnedMeshRenderer& skinnedMesh);
  // All renderers use the texture of the first one.
  void AddSkinnedMeshes(Renderers skinnedMeshes, engine::Texture& atlas, engine::Vector2 offset);
  // Disables the renderers of the equipment. A rigid mesh follows the socket, and a skinned mesh
  // may have its own joints.
  void AddEquipment(engine::Object& equipment, const std::string& socket, engine::Texture& atlas,
                    engine::Vector2 offset);
  // Sets the merged mesh on a renderer. The mesh object of the renderer is reused.
  void Bake(engine::SkinnedMeshRenderer& target);

 private:
  void AddSkinned(Renderers skinnedMeshes, engine::Texture& atlas, engine::Vector2 offset,
                  bool mayAddBones);
  // Returns the index of its first vertex.
  std::size_t Append(const engine::Mesh& mesh, engine::Vector2 offset, float uvScale);
  void MapBones(const engine::SkinnedMeshRenderer& part, bool mayAddBones);
  int FindBaseBone(const std::string& name) const;  // Returns -1 if there is none.

  engine::Mesh m_Merged;
  std::vector<engine::Ref<engine::Object>> m_Bones;
  std::size_t m_BaseBoneCount = 0;
  engine::Ref<engine::Object> m_RootBone;
  engine::Bounds m_LocalBounds;
  std::vector<int> m_BoneIndexMapper;  // merged index of each bone of the present part
};

}  // namespace presentation
