/*
 * Turns the separate lists of a mesh into one list of packed vertices and one of indices for the
 * device. BindMesh compares versions and uploads only if they differ, so a change without
 * Mesh::Changed is not seen. Parts records where each sub-mesh lies in the common index list.
 */
#include "engine/graphics/MeshOnDevice.h"

#include "engine/core/Application.h"
#include "engine/graphics/Mesh.h"

namespace engine {
namespace {

struct DeviceVertex {
  Vector3 Position;
  Vector3 Normal;
  Vector2 Uv;
  uint32_t Color;
  uint16_t Bones[4];
  uint16_t Weights[4];
};

DeviceVertex Pack(const Mesh& mesh, std::size_t i) {
  // Lists may be shorter than Vertices. A vertex without weights follows bone 0 entirely, and one
  // without a colour is opaque white.
  DeviceVertex vertex{.Position = mesh.Vertices[i],
                      .Normal = i < mesh.Normals.size() ? mesh.Normals[i] : Vector3::Up,
                      .Uv = i < mesh.Uvs.size() ? mesh.Uvs[i] : Vector2::Zero,
                      .Color = i < mesh.Colors.size() ? mesh.Colors[i].Packed() : 0xffffffff,
                      .Bones = {},
                      .Weights = {65535, 0, 0, 0}};
  if (i < mesh.BoneWeights.size()) {
    for (std::size_t k = 0; k < 4; ++k) {
      vertex.Bones[k] = mesh.BoneWeights[i].Bones[k];
      // Adding 0.5 rounds to the nearest value, because the conversion cuts off: a weight of 0.5
      // gives 32767.5 + 0.5 = 32768.
      vertex.Weights[k] = uint16_t(Clamp01(mesh.BoneWeights[i].Weights[k]) * 65535 + 0.5f);
    }
  }
  return vertex;
}

void Upload(const Mesh& mesh, MeshOnDevice& copy) {
  struct Scratch {
    std::vector<DeviceVertex> Vertices;
    std::vector<uint32_t> Indices;
  };
  auto& [vertices, indices] = Local<Scratch>();
  vertices.clear();
  indices.clear();
  copy.Parts.clear();
  for (std::size_t i = 0; i < mesh.Vertices.size(); ++i) vertices.push_back(Pack(mesh, i));
  copy.BonesPerVertex = 1;
  for (const DeviceVertex& vertex : vertices) {
    // Starts behind the highest place found so far. The weights 0.5, 0, 0.5, 0 give 3, since the
    // unused second place must be counted to reach the third.
    for (int k = copy.BonesPerVertex; k < 4; ++k) {
      if (vertex.Weights[k] > 0) copy.BonesPerVertex = k + 1;
    }
  }
  for (const std::vector<uint32_t>& part : mesh.SubMeshes) {
    // Must come before the indices are added, while the size is still the start of this part.
    copy.Parts.push_back({uint32_t(indices.size()), uint32_t(part.size())});
    // Invalid indexes would make the device read beyond its buffer.
    for (const uint32_t index : part) indices.push_back(index < vertices.size() ? index : 0);
  }
  copy.Triangles.Fill(vertices, indices);
  copy.Version = mesh.Version();
}

}  // namespace

MeshOnDevice::MeshOnDevice()
    : Triangles(
          sizeof(DeviceVertex),
          {{PlacePosition, 3, TriangleBuffer::Kind::Floats, offsetof(DeviceVertex, Position)},
           {PlaceNormal, 3, TriangleBuffer::Kind::Floats, offsetof(DeviceVertex, Normal)},
           {PlaceUv, 2, TriangleBuffer::Kind::Floats, offsetof(DeviceVertex, Uv)},
           {PlaceColor, 4, TriangleBuffer::Kind::ByteParts, offsetof(DeviceVertex, Color)},
           {PlaceBones, 4, TriangleBuffer::Kind::Shorts, offsetof(DeviceVertex, Bones)},
           {PlaceWeights, 4, TriangleBuffer::Kind::ShortParts, offsetof(DeviceVertex, Weights)}}) {}

const MeshOnDevice& BindMesh(const Mesh& mesh) {
  MeshOnDevice& copy = mesh.OnDevice.Get();
  copy.Triangles.Select();
  // A new copy has version 0 and a new mesh version 1, so the first use uploads.
  if (copy.Version != mesh.Version()) Upload(mesh, copy);
  return copy;
}

}  // namespace engine
