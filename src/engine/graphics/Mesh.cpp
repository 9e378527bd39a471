/*
 * Keeps the box, the normals and the version of a mesh in step with its lists. CalculateNormals
 * does not raise the version, so Changed must follow it.
 */
#include "engine/graphics/Mesh.h"

#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::Mesh, "Engine.Mesh");

namespace engine {

void Mesh::Clear() {
  Vertices.clear();
  Normals.clear();
  Uvs.clear();
  Colors.clear();
  SubMeshes.clear();
  BoneWeights.clear();
  BindPoses.clear();
  BoneNames.clear();
  Changed();
}

void Mesh::Changed() {
  ++m_Version;
  // Starts at the first vertex and not at the origin, which would otherwise always lie in the box.
  // A mesh without vertices gets an empty default.
  Box = Vertices.empty() ? Bounds() : Bounds(Vertices.front(), Vector3::Zero);
  for (const Vector3& vertex : Vertices) Box.Encapsulate(vertex);
}

void Mesh::CalculateNormals() {
  Normals.assign(Vertices.size(), Vector3::Zero);
  for (const std::vector<uint32_t>& indices : SubMeshes) {
    for (std::size_t i = 0; i + 2 < indices.size(); i += 3) {
      const uint32_t a = indices[i], b = indices[i + 1], c = indices[i + 2];
      // Not normalised, so that large triangles count for more.
      const Vector3 normal =
          Cross(Vertices.at(b) - Vertices.at(a), Vertices.at(c) - Vertices.at(a));
      for (const uint32_t vertex : {a, b, c}) Normals[vertex] += normal;
    }
  }
  for (Vector3& normal : Normals) normal = normal.Normalized();
}

}  // namespace engine
