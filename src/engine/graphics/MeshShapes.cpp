/*
 * Builds simple shapes on first request and then returns the same mesh to everyone, so a change to
 * it is seen by all users. Flat sides come from AddSide, and round shapes from rings of vertices
 * that AddTurned connects. Both add to the first sub-mesh, which Make must create before.
 */
#include "engine/graphics/MeshShapes.h"

#include <array>

#include "engine/core/Application.h"

namespace engine {
namespace {

// Adds a rectangle, given by its centre and half of each side. It is visible for a viewer who sees
// `right` to the right and `up` upwards.
void AddSide(Mesh& mesh, const Vector3& center, const Vector3& right, const Vector3& up) {
  const uint32_t first = uint32_t(mesh.Vertices.size());
  // This order of factors points to the viewer: for the quad, y cross x is -z, towards someone who
  // looks along +z.
  const Vector3 normal = Cross(up, right).Normalized();
  for (const Vector2 corner : {Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0)}) {
    mesh.Vertices.push_back(center + right * (corner.x * 2 - 1) + up * (corner.y * 2 - 1));
    mesh.Normals.push_back(normal);
    mesh.Uvs.push_back(corner);
  }
  // The corners were added from bottom left over top left and top right to bottom right, so both
  // triangles are clockwise for the viewer.
  for (const uint32_t corner : {0, 1, 2, 0, 2, 3}) mesh.SubMeshes[0].push_back(first + corner);
}

void AddCube(Mesh& mesh) {
  const Vector3 x{0.5f, 0, 0}, y{0, 0.5f, 0}, z{0, 0, 0.5f};
  AddSide(mesh, -z, x, y);
  AddSide(mesh, z, -x, y);
  AddSide(mesh, -x, -z, y);
  AddSide(mesh, x, z, y);
  AddSide(mesh, y, x, z);
  AddSide(mesh, -y, x, -z);
}

// A ring of vertices of a shape that is symmetric around the y axis.
struct Ring {
  float Radius;
  float Height;
  Vector2 Normal;  // outward and upward part
};

void AddTurned(Mesh& mesh, const std::vector<Ring>& rings) {
  constexpr uint32_t sides = 12;
  const uint32_t first = uint32_t(mesh.Vertices.size());
  for (std::size_t i = 0; i < rings.size(); ++i) {
    const Ring& ring = rings[i];
    // The first and last vertex of a ring share a place but differ in u, 1 and 0, so that the
    // picture does not run backwards in the last side. A ring therefore has 13 vertices for 12
    // sides.
    for (uint32_t side = 0; side <= sides; ++side) {
      const float turn = float(side) / sides;
      const Vector3 out{Sin(turn * 2 * Pi), 0, Cos(turn * 2 * Pi)};
      mesh.Vertices.push_back(out * ring.Radius + Vector3::Up * ring.Height);
      mesh.Normals.push_back(out * ring.Normal.x + Vector3::Up * ring.Normal.y);
      // There must be at least two rings, or this divides by zero.
      mesh.Uvs.emplace_back(1 - turn, float(i) / float(rings.size() - 1));
    }
  }
  for (uint32_t ring = 0; ring + 1 < rings.size(); ++ring) {
    for (uint32_t side = 0; side < sides; ++side) {
      // b lies in the next ring at the same angle as a. The triangles face outward only if the
      // rings run from bottom to top along the surface.
      const uint32_t a = first + ring * (sides + 1) + side, b = a + sides + 1;
      for (const uint32_t corner : {a, a + 1, b, b, a + 1, b + 1}) {
        mesh.SubMeshes[0].push_back(corner);
      }
    }
  }
}

// Adds the surface of a sphere from bottom to top. The halves are moved apart by `between`.
void AddBall(Mesh& mesh, float between) {
  constexpr int steps = 6;
  std::vector<Ring> rings;
  for (int i = 0; i <= steps; ++i) {
    const float angle = (float(i) / steps - 0.5f) * Pi;
    const Vector2 normal{Cos(angle), Sin(angle)};
    const float shift = between * 0.5f;
    // The middle step, i = 3, adds two rings. For a capsule, `between` is 1, so they lie at -0.5
    // and 0.5 and the poles at -1 and 1. For a sphere they coincide.
    if (i <= steps / 2) rings.push_back({normal.x / 2, normal.y / 2 - shift, normal});
    if (i >= steps / 2) rings.push_back({normal.x / 2, normal.y / 2 + shift, normal});
  }
  AddTurned(mesh, rings);
}

void AddCylinder(Mesh& mesh) {
  // The three surfaces share no vertices, because the normals change abruptly at the edges.
  AddTurned(mesh, {{0, -1, {0, -1}}, {0.5f, -1, {0, -1}}});
  AddTurned(mesh, {{0.5f, -1, {1, 0}}, {0.5f, 1, {1, 0}}});
  AddTurned(mesh, {{0.5f, 1, {0, 1}}, {0, 1, {0, 1}}});
}

Shared<Mesh> Make(MeshShape shape) {
  Shared<Mesh> mesh = New<Mesh>();
  mesh->SubMeshes.emplace_back();
  if (shape == MeshShape::Cube) AddCube(*mesh);
  if (shape == MeshShape::Sphere) AddBall(*mesh, 0);
  if (shape == MeshShape::Capsule) AddBall(*mesh, 1);
  if (shape == MeshShape::Cylinder) AddCylinder(*mesh);
  if (shape == MeshShape::Plane) AddSide(*mesh, Vector3::Zero, {5, 0, 0}, {0, 0, 5});
  if (shape == MeshShape::Quad) AddSide(*mesh, Vector3::Zero, {0.5f, 0, 0}, {0, 0.5f, 0});
  mesh->Changed();
  return mesh;
}

}  // namespace

Shared<Mesh> GetMesh(MeshShape shape) {
  if (shape == MeshShape::None) return {};
  struct Made : std::array<Shared<Mesh>, std::size_t(MeshShape::Count)> {};
  Shared<Mesh>& mesh = Local<Made>().at(std::size_t(shape));
  if (!mesh) mesh = Make(shape);
  return mesh;
}

}  // namespace engine
