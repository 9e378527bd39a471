#pragma once

#include "engine/graphics/MeshRenderer.h"

namespace engine {

// The heights of a piece of land. The object's position is the corner with the lowest x and z.
class TerrainData : public Asset {
 public:
  Vector3 Size{500, 100, 500};
  Shared<Texture> Heights;  // red: 0 is the ground, 255 the full height; none: flat
  Shared<Material> Surface;

  FIELDS(Size, Heights, Surface)
};

// Shows a piece of land, and closes the gaps to its neighbours.
class Terrain : public MeshRenderer {
 public:
  Shared<TerrainData> Data;

  static Ref<Object> Create(Shared<TerrainData> data);
  // Each may be none. Top is in the direction of +z.
  void SetNeighbors(Ref<Terrain> left, Ref<Terrain> top, Ref<Terrain> right, Ref<Terrain> bottom);

  void OnCreate() override;

  FIELDS(BASE(MeshRenderer), Data)

 private:
  static constexpr int Lines = 65;  // points along each side
  float HeightAt(int column, int row) const;
  void Build(const std::array<Ref<Terrain>, 4>& neighbors);
};

}  // namespace engine
