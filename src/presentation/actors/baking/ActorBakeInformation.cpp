/*
 * Merges the parts and equipment of an actor into one skinned mesh that draws from one texture
 * atlas. SetBaseSkinnedMesh must come first, as it resets m_Merged and lays down the body's
 * joints; then parts and equipment are added in turn, and Bake hands the result to a renderer. An
 * index into m_Bones is also an index into m_Merged.BindPoses, and the first m_BaseBoneCount
 * entries are the body's own joints. The lists of vertex data are kept at the same length.
 */
#include "presentation/actors/baking/ActorBakeInformation.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Log.h"
#include "engine/graphics/MeshRenderer.h"

namespace presentation {

using engine::Mesh;
using engine::Object;
using engine::Ref;
using engine::SkinnedMeshRenderer;
using engine::Texture;
using engine::Vector2;

namespace {

const Texture* TextureOf(const engine::Renderer& renderer) {
  const auto material = renderer.SharedMaterial();
  return material ? material->MainTexture.Get() : nullptr;
}

void CopyInto(Texture& atlas, const Texture* texture, Vector2 offset) {
  const auto width = float(atlas.Width());
  // Offsets are fractions of the atlas, and both are scaled by its width, so it has to be square.
  // In an atlas of 1024 pixels, (0.5, 0.25) gives pixel (512, 256).
  if (texture) engine::CopyTexture(*texture, atlas, int(width * offset.x), int(width * offset.y));
}

float UvScale(const Texture* texture, const Texture& atlas) {
  // A 512 pixel texture in a 1024 pixel atlas gives 0.5. Without a texture the result is 0, which
  // puts all texture coordinates of the part on its offset.
  return texture ? float(texture->Width()) / float(atlas.Width()) : 0;
}

// A part can move a joint, as a large hat does, through the padding object above the joint.
void TakePadding(const Object& partBone, const Object& baseBone) {
  const Ref<Object> padding = partBone.Parent();
  if (!padding || padding->Name().find("_Padding_Grp") == std::string::npos) return;
  baseBone.Parent()->SetLocalPosition(padding->LocalPosition());
  baseBone.Parent()->SetLocalRotation(padding->LocalRotation());
}

}  // namespace

void ActorBakeInformation::SetBaseSkinnedMesh(std::span<const Ref<Object>> baseBones,
                                              const SkinnedMeshRenderer& skinnedMesh) {
  const auto ofBase = [&](const Ref<Object>& bone) {
    const auto found = std::ranges::find(
        baseBones, bone->Name(), [](const Ref<Object>& each) -> auto& { return each->Name(); });
    return found != baseBones.end() ? *found : bone;
  };
  m_Merged.Clear();
  m_Merged.SubMeshes.resize(1);
  m_Merged.BindPoses = skinnedMesh.SharedMesh->BindPoses;
  m_Bones.clear();
  for (const Ref<Object>& bone : skinnedMesh.Bones) m_Bones.push_back(ofBase(bone));
  // Joints that equipment adds later lie beyond this count, and FindBaseBone does not look there.
  m_BaseBoneCount = m_Bones.size();
  m_Merged.BindPoses.resize(m_BaseBoneCount);
  m_RootBone = skinnedMesh.RootBone ? ofBase(skinnedMesh.RootBone) : nullptr;
  m_LocalBounds = skinnedMesh.LocalBounds;
}

void ActorBakeInformation::AddSkinnedMeshes(Renderers skinnedMeshes, Texture& atlas,
                                            Vector2 offset) {
  AddSkinned(skinnedMeshes, atlas, offset, false);
}

void ActorBakeInformation::AddSkinned(Renderers skinnedMeshes, Texture& atlas, Vector2 offset,
                                      bool mayAddBones) {
  // One slot serves the whole group, so the parts are expected to share the first one's texture.
  if (!skinnedMeshes.empty()) CopyInto(atlas, TextureOf(*skinnedMeshes.front()), offset);
  for (const Ref<SkinnedMeshRenderer>& part : skinnedMeshes) {
    const Mesh& mesh = *part->SharedMesh;
    MapBones(*part, mayAddBones);
    const std::size_t first = Append(mesh, offset, UvScale(TextureOf(*part), atlas));
    for (std::size_t i = 0; i < mesh.Vertices.size(); ++i) {
      engine::BoneWeight& weight = m_Merged.BoneWeights[first + i] = mesh.BoneWeights.at(i);
      for (std::size_t k = 0; k < weight.Bones.size(); ++k) {
        // A slot without weight points to joint 0, so a joint that the body lacks matters just
        // where it moves a vertex.
        const int bone = weight.Weights[k] > 0 ? m_BoneIndexMapper.at(weight.Bones[k]) : 0;
        if (bone < 0) throw std::runtime_error(mesh.Path() + " needs a joint that the body lacks");
        weight.Bones[k] = uint16_t(bone);
      }
    }
  }
}

void ActorBakeInformation::MapBones(const SkinnedMeshRenderer& part, bool mayAddBones) {
  m_BoneIndexMapper.clear();
  for (std::size_t i = 0; i < part.Bones.size(); ++i) {
    const Ref<Object>& bone = part.Bones[i];
    const engine::Matrix4& bindPose = part.SharedMesh->BindPoses.at(i);
    int index = bone ? FindBaseBone(bone->Name()) : -1;
    if (index >= 0) {
      // The part's bind pose replaces the earlier one, so the last part using a joint decides.
      m_Merged.BindPoses[std::size_t(index)] = bindPose;
      TakePadding(*bone, *m_Bones[std::size_t(index)]);
    } else if (bone && mayAddBones) {
      index = int(m_Bones.size());
      m_Bones.push_back(bone);
      m_Merged.BindPoses.push_back(bindPose);
    }
    // Entries stay parallel to part.Bones; -1 marks a joint that could not be mapped.
    m_BoneIndexMapper.push_back(index);
  }
}

void ActorBakeInformation::AddEquipment(Object& equipment, const std::string& socket,
                                        Texture& atlas, Vector2 offset) {
  const auto skins = equipment.GetComponentsInChildren<SkinnedMeshRenderer>(true);
  // The originals are hidden because the merged mesh shows them from now on.
  for (const auto& skin : skins) skin->SetEnabled(false);
  if (!skins.empty()) return AddSkinned(skins, atlas, offset, true);

  const auto renderer = equipment.GetComponentInChildren<engine::MeshRenderer>(true);
  if (!renderer || !renderer->ShownMesh()) return;
  renderer->SetEnabled(false);
  const Texture* texture = TextureOf(*renderer);
  if (!texture) return engine::LogWarning(equipment.Name() + " does not have texture.");
  const int bone = FindBaseBone(socket);
  if (bone < 0) throw std::runtime_error("the body has no joint " + socket);

  CopyInto(atlas, texture, offset);
  // The inverse bind pose takes points from the joint's space to that of the body. With the full
  // weight on this joint, skinning makes the item follow it rigidly.
  const engine::Matrix4 toBody = m_Merged.BindPoses[std::size_t(bone)].Inverse();
  const std::size_t first = Append(*renderer->ShownMesh(), offset, UvScale(texture, atlas));
  for (std::size_t i = first; i < m_Merged.Vertices.size(); ++i) {
    m_Merged.Vertices[i] = toBody.MultiplyPoint(m_Merged.Vertices[i]);
    m_Merged.BoneWeights[i] = {{uint16_t(bone)}, {1}};
  }
}

std::size_t ActorBakeInformation::Append(const Mesh& mesh, Vector2 offset, float uvScale) {
  const std::size_t first = m_Merged.Vertices.size();
  m_Merged.Vertices.insert(m_Merged.Vertices.end(), mesh.Vertices.begin(), mesh.Vertices.end());
  m_Merged.Normals.insert(m_Merged.Normals.end(), mesh.Normals.begin(), mesh.Normals.end());
  for (const Vector2 uv : mesh.Uvs) m_Merged.Uvs.push_back(offset + uv * uvScale);
  // If the part has no normals or texture coordinates, defaults keep the lists equally long.
  const std::size_t count = m_Merged.Vertices.size();
  m_Merged.Normals.resize(count, engine::Vector3::Up);
  m_Merged.Uvs.resize(count, offset);
  m_Merged.BoneWeights.resize(count);
  if (mesh.SubMeshes.empty()) return first;
  for (const uint32_t index : mesh.SubMeshes[0]) {
    // Indices count from the part's own first vertex. If 100 vertices were there before, index 2
    // becomes 102.
    m_Merged.SubMeshes[0].push_back(index + uint32_t(first));
  }
  return first;
}

int ActorBakeInformation::FindBaseBone(const std::string& name) const {
  for (std::size_t i = 0; i < m_BaseBoneCount; ++i) {
    if (m_Bones[i]->Name() == name) return int(i);
  }
  return -1;
}

void ActorBakeInformation::Bake(SkinnedMeshRenderer& target) {
  if (!target.SharedMesh) target.SharedMesh = engine::New<Mesh>();
  Mesh& mesh = *target.SharedMesh;
  // The lists are copied, so m_Merged stays complete, and a mesh that the target already has is
  // overwritten in place.
  mesh.Vertices = m_Merged.Vertices;
  mesh.Normals = m_Merged.Normals;
  mesh.Uvs = m_Merged.Uvs;
  mesh.SubMeshes = m_Merged.SubMeshes;
  mesh.BoneWeights = m_Merged.BoneWeights;
  mesh.BindPoses = m_Merged.BindPoses;
  mesh.Changed();
  target.Bones = m_Bones;
  target.RootBone = m_RootBone;
  target.LocalBounds = m_LocalBounds;
}

}  // namespace presentation
