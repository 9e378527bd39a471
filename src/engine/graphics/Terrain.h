#pragma once

#include "engine/graphics/MeshRenderer.h"

namespace engine {

// The shape of a piece of land: its corner is its lowest x and z.
class TerrainData : public Asset {
 public:
  Vector3 Size{500, 100, 500};
  Shared<Texture> Heights;  // red: 0 is the ground, 255 the full height; none: flat
  Shared<Material> Surface;

  FIELDS(Size, Heights, Surface)
};

// Shows a piece of land, and joins its edges with those of the pieces around it.
class Terrain : public MeshRenderer {
 public:
  Shared<TerrainData> Data;

  static Ref<Object> Create(Shared<TerrainData> data);
  // None where there is no land; top is towards +z.
  void SetNeighbors(Ref<Terrain> left, Ref<Terrain> top, Ref<Terrain> right, Ref<Terrain> bottom);

  void OnCreate() override;

  FIELDS(BASE(MeshRenderer), Data)

 private:
  static constexpr int Lines = 65;  // points on a side
  float HeightAt(int column, int row) const;
  void Build(const std::array<Ref<Terrain>, 4>& neighbors);
};

}  // namespace engine
