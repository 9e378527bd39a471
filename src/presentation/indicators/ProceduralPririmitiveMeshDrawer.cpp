/*
 * Builds flat meshes in the xz plane: rectangles, whole or in three slices, and sectors of a
 * circle. The methods that build a shape clear the mesh, add vertices through AddVertex, write the
 * index lists and finish with Changed, while DrawRactangle and DrawFullRectangle only delegate to
 * them. No state is kept between calls, so the mesh that is passed in carries the whole result.
 */
#include "presentation/indicators/ProceduralPririmitiveMeshDrawer.h"

#include <algorithm>

namespace presentation {
namespace {

using engine::Color;
using engine::Mesh;
using engine::Vector2;

// The y of the 2D position becomes z. The four arrays must grow together, because one index
// addresses all the data of a vertex.
void AddVertex(Mesh& mesh, Vector2 position, Vector2 uv, Color color) {
  mesh.Vertices.emplace_back(position.x, 0, position.y);
  mesh.Normals.push_back(engine::Vector3::Up);
  mesh.Uvs.push_back(uv);
  mesh.Colors.push_back(color);
}

Vector2 OnCircle(float radians) {
  return {engine::Cos(radians), engine::Sin(radians)};
}

// Maps the unit circle into the texture square from 0 to 1: an angle of 0 gives (1, 0.5), and 90
// degrees give (0.5, 1).
Vector2 UvOnCircle(float radians) {
  return Vector2(0.5f, 0.5f) + OnCircle(radians) * 0.5f;
}

}  // namespace

void ProceduralPririmitiveMeshDrawer::DrawRactangle(Mesh& mesh, float width, float height,
                                                    const SlicedImage& image, Color color,
                                                    Vector2 pivot) {
  // Width and Height are divisors in the sliced form, so an empty SlicedImage has to end up in the
  // simple one.
  const bool hasBands =
      image.Width > 0 && image.Height > 0 && image.TopBorder > 0 && image.BottomBorder > 0;
  // The bands are scaled by the width. With an image 100 wide, borders of 50 and 30 and a width of
  // 2, they take up 80 / 100 * 2 = 1.6, and a height of 1.6 or less leaves no room for a middle
  // part.
  if (hasBands && height > (image.TopBorder + image.BottomBorder) / image.Width * width) {
    DrawThreeSliceRactangle(mesh, width, height, image, color, pivot);
  } else {
    DrawSimpleRactangle(mesh, width, height, color, pivot);
  }
}

void ProceduralPririmitiveMeshDrawer::DrawThreeSliceRactangle(Mesh& mesh, float width, float height,
                                                              const SlicedImage& image, Color color,
                                                              Vector2 pivot) {
  const float top = (1 - pivot.y) * height;
  const float bottom = -pivot.y * height;
  const float metresPerPixel = width / image.Width;
  // Each entry is a row of two vertices: its z position and its v texture coordinate.
  const Vector2 rows[] = {
      {top, 1},
      {top - image.TopBorder * metresPerPixel, 1 - image.BottomBorder / image.Height},
      {bottom + image.BottomBorder * metresPerPixel, image.TopBorder / image.Height},
      {bottom, 0}};
  mesh.Clear();
  for (const Vector2& row : rows) {
    AddVertex(mesh, {-pivot.x * width, row.x}, {0, row.y}, color);
    AddVertex(mesh, {(1 - pivot.x) * width, row.x}, {1, row.y}, color);
  }
  // Row r has the vertices 2r on the left and 2r + 1 on the right. The first band is made of 0 1 3
  // and 0 3 2, and the next two bands repeat this with 2 and 4 added.
  mesh.SubMeshes = {{0, 1, 3, 0, 3, 2, 2, 3, 5, 2, 5, 4, 4, 5, 7, 4, 7, 6}};
  mesh.Changed();
}

void ProceduralPririmitiveMeshDrawer::DrawSimpleRactangle(Mesh& mesh, float width, float height,
                                                          Color color, Vector2 pivot) {
  mesh.Clear();
  for (const Vector2 uv : {Vector2(0, 1), Vector2(1, 1), Vector2(1, 0), Vector2(0, 0)}) {
    AddVertex(mesh, {(uv.x - pivot.x) * width, (uv.y - pivot.y) * height}, uv, color);
  }
  // The corners run from top left through top right and bottom right to bottom left. Both
  // triangles keep this direction, as the sliced form does, so the same side is the front.
  mesh.SubMeshes = {{3, 0, 1, 3, 1, 2}};
  mesh.Changed();
}

void ProceduralPririmitiveMeshDrawer::DrawFullRectangle(Mesh& mesh, float width, float height,
                                                        Color color) {
  DrawSimpleRactangle(mesh, width, height, color, {0.5f, 0.5f});
}

void ProceduralPririmitiveMeshDrawer::DrawSimpleCircle(Mesh& mesh, float radius, float theta,
                                                       int segment, Color color) {
  // The arc is divided into points - 1 steps, so fewer than two points would make the divisor zero
  // or wrap around.
  const auto points = uint32_t(std::max(segment, 2));
  const float opening = theta * engine::Deg2Rad;
  const float step = opening / float(points - 1);
  mesh.Clear();
  for (const bool isBorder : {false, true}) {
    // The border pass has vertices of its own, since its texture coordinates differ. With 30
    // points the centres are vertices 0 and 31.
    const auto centre = uint32_t(mesh.Vertices.size());
    AddVertex(mesh, {}, {0.5f, 0.5f}, color);
    std::vector<uint32_t>& triangles = mesh.SubMeshes.emplace_back();
    for (uint32_t point = 0; point < points; ++point) {
      // Centres the arc on 90 degrees, which is forward. A theta of 90 with 4 points gives steps
      // of 30 degrees and points at 45, 75, 105 and 135.
      const float angle = (engine::Pi - opening) / 2 + step * float(point);
      // Counts the steps from the nearer side, which are 0, 1, 1, 0 for 4 points, so the border
      // texture is mirrored about the middle.
      const float fromSide = step * float(std::min(point, points - 1 - point));
      AddVertex(mesh, OnCircle(angle) * radius, UvOnCircle(isBorder ? fromSide : angle), color);
      // A triangle needs the previous point too, so the first point adds none.
      if (point > 0)
        triangles.insert(triangles.end(), {centre, centre + point + 1, centre + point});
    }
  }
  mesh.Changed();
}

}  // namespace presentation
