#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/graphics/SkinnedMeshRenderer.h"

namespace presentation {

// Merges the parts of one body into one mesh over the body's skeleton, and their textures into one
// atlas. Offsets are shares of the atlas. A part that does not fit, or names a joint that the body
// lacks, throws.
class ActorBakeInformation {
 public:
  using Renderers = std::span<const engine::Ref<engine::SkinnedMeshRenderer>>;

  // Begins a body: its joints are those of `skinnedMesh`, taken by name from `baseBones`.
  void SetBaseSkinnedMesh(std::span<const engine::Ref<engine::Object>> baseBones,
                          const engine::SkinnedMeshRenderer& skinnedMesh);
  // The renderers share the texture of the first.
  void AddSkinnedMeshes(Renderers skinnedMeshes, engine::Texture& atlas, engine::Vector2 offset);
  // Its renderers are switched off. A rigid thing follows the socket, a skinned one may bring
  // joints of its own.
  void AddEquipment(engine::Object& equipment, const std::string& socket, engine::Texture& atlas,
                    engine::Vector2 offset);
  // Hands the merged mesh to a renderer, whose own mesh is refilled.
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
  std::vector<int> m_BoneIndexMapper;  // The merged index of each bone of the current part.
};

}  // namespace presentation
