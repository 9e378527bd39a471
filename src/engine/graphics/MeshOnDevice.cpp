#include "engine/graphics/MeshOnDevice.h"

#include <GLES3/gl3.h>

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
  DeviceVertex vertex{.Position = mesh.Vertices[i],
                      .Normal = i < mesh.Normals.size() ? mesh.Normals[i] : Vector3::Up,
                      .Uv = i < mesh.Uvs.size() ? mesh.Uvs[i] : Vector2::Zero,
                      .Color = i < mesh.Colors.size() ? mesh.Colors[i].Packed() : 0xffffffff,
                      .Bones = {},
                      .Weights = {65535, 0, 0, 0}};
  if (i < mesh.BoneWeights.size()) {
    for (std::size_t k = 0; k < 4; ++k) {
      vertex.Bones[k] = mesh.BoneWeights[i].Bones[k];
      vertex.Weights[k] = uint16_t(Clamp01(mesh.BoneWeights[i].Weights[k]) * 65535 + 0.5f);
    }
  }
  return vertex;
}

void Describe(VertexPlace place, GLint count, GLenum type, std::size_t offset) {
  const void* start = reinterpret_cast<const void*>(offset);
  glEnableVertexAttribArray(place);
  if (place == PlaceBones) {
    glVertexAttribIPointer(place, count, type, sizeof(DeviceVertex), start);
  } else {
    glVertexAttribPointer(place, count, type, type != GL_FLOAT, sizeof(DeviceVertex), start);
  }
}

void Make(MeshOnDevice& copy) {
  copy.Layout = DeviceHandle(DeviceKind::VertexArray);
  copy.Vertices = DeviceHandle(DeviceKind::Buffer);
  copy.Indices = DeviceHandle(DeviceKind::Buffer);
  glBindVertexArray(copy.Layout.Id());
  glBindBuffer(GL_ARRAY_BUFFER, copy.Vertices.Id());
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, copy.Indices.Id());
  Describe(PlacePosition, 3, GL_FLOAT, offsetof(DeviceVertex, Position));
  Describe(PlaceNormal, 3, GL_FLOAT, offsetof(DeviceVertex, Normal));
  Describe(PlaceUv, 2, GL_FLOAT, offsetof(DeviceVertex, Uv));
  Describe(PlaceColor, 4, GL_UNSIGNED_BYTE, offsetof(DeviceVertex, Color));
  Describe(PlaceBones, 4, GL_UNSIGNED_SHORT, offsetof(DeviceVertex, Bones));
  Describe(PlaceWeights, 4, GL_UNSIGNED_SHORT, offsetof(DeviceVertex, Weights));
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
  for (const std::vector<uint32_t>& part : mesh.SubMeshes) {
    copy.Parts.push_back({uint32_t(indices.size()), uint32_t(part.size())});
    // Else the device would read beyond its buffer.
    for (const uint32_t index : part) indices.push_back(index < vertices.size() ? index : 0);
  }
  glBindBuffer(GL_ARRAY_BUFFER, copy.Vertices.Id());
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.size() * sizeof(DeviceVertex)), vertices.data(),
               GL_STATIC_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * sizeof(uint32_t)),
               indices.data(), GL_STATIC_DRAW);
  copy.Version = mesh.Version();
}

}  // namespace

const MeshOnDevice& BindMesh(const Mesh& mesh) {
  MeshOnDevice& copy = mesh.OnDevice.Get();
  if (!copy.Layout) Make(copy);
  glBindVertexArray(copy.Layout.Id());
  if (copy.Version != mesh.Version()) Upload(mesh, copy);
  return copy;
}

}  // namespace engine
