/*
 * Builds a square grid mesh from the red channel of a height picture. OnCreate builds it without
 * neighbours, and SetNeighbors builds it again with edge heights averaged with the adjoining
 * pieces. Heights are read from the data and not from the mesh, so repeated builds don't add up.
 */
#include "engine/graphics/Terrain.h"

#include "engine/core/Object.h"
#include "engine/graphics/TextureOnDevice.h"
#include "engine/reflect/Describe.h"

REGISTER_CLASS(engine::TerrainData, "Engine.TerrainData");
REGISTER_CLASS(engine::Terrain, "Engine.Terrain");

namespace engine {

Ref<Object> Terrain::Create(Shared<TerrainData> data) {
  Ref<Object> object = Object::Create("Terrain");
  // Data must be set before the object becomes active, because OnCreate builds nothing without it.
  object->SetActive(false);
  object->AddComponent<Terrain>()->Data = std::move(data);
  object->SetActive(true);
  return object;
}

void Terrain::OnCreate() {
  if (!Data) return;
  if (Materials.empty()) SetSharedMaterial(Data->Surface);
  Build({});
}

// Rebuilds this piece only. The neighbours need their own call for the edges to meet.
void Terrain::SetNeighbors(Ref<Terrain> left, Ref<Terrain> top, Ref<Terrain> right,
                           Ref<Terrain> bottom) {
  if (Data) Build({left, top, right, bottom});
}

float Terrain::HeightAt(int column, int row) const {
  const Texture* heights = Data ? Data->Heights.Get() : nullptr;
  if (!heights || PixelsOf(*heights).empty()) return 0;
  // Spreads the grid points over the picture, rounding down: in one 129 pixels wide, column 1
  // reads pixel 2 and column 64 the last, 128.
  const int x = column * (heights->Width() - 1) / (Lines - 1);
  const int y = row * (heights->Height() - 1) / (Lines - 1);
  const std::size_t pixel = std::size_t(y * heights->Width() + x);
  return float(PixelsOf(*heights)[pixel * 4]) / 255 * Data->Size.y;
}

void Terrain::Build(const std::array<Ref<Terrain>, 4>& neighbors) {
  constexpr int last = Lines - 1;
  Mesh& mesh = *OwnMesh();
  mesh.Clear();
  mesh.SubMeshes.resize(1);
  for (int row = 0; row < Lines; ++row) {
    for (int column = 0; column < Lines; ++column) {
      // Both pieces use the average height.
      float sum = HeightAt(column, row), count = 1;
      // A corner point can take in two neighbours, hence the count. Heights are relative to each
      // piece.
      const auto join = [&](const Ref<Terrain>& other, bool isEdge, int otherColumn, int otherRow) {
        if (!isEdge || !other) return;
        sum += other->HeightAt(otherColumn, otherRow);
        ++count;
      };
      join(neighbors[0], column == 0, last, row);
      join(neighbors[1], row == last, column, 0);
      join(neighbors[2], column == last, 0, row);
      join(neighbors[3], row == 0, column, last);
      const Vector2 part{float(column) / last, float(row) / last};
      mesh.Vertices.emplace_back(part.x * Data->Size.x, sum / count, part.y * Data->Size.z);
      mesh.Uvs.push_back(part);
      // The last row and column only close the cells before them.
      if (column == last || row == last) continue;
      const uint32_t corner = uint32_t(row * Lines + column);
      // Two triangles per cell: for corner 0 these are 0, 65, 66 and 0, 66, 1.
      for (const uint32_t other : {0, Lines, Lines + 1, 0, Lines + 1, 1}) {
        mesh.SubMeshes[0].push_back(corner + other);
      }
    }
  }
  mesh.CalculateNormals();
  mesh.Changed();
}

}  // namespace engine
