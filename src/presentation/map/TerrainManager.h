#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/math/Vector3.h"

namespace engine {
class Terrain;
}

namespace presentation {

// The column and row of a tile of land.
struct TerrainKey {
  static constexpr int xMax = 3;
  static constexpr int zMax = 6;
  static constexpr float terrainSize = 500;  // In metres.

  int x = 0;
  int z = 0;

  static TerrainKey At(const engine::Vector3& position);
  bool isValid() const { return x >= 0 && x < xMax && z >= 0 && z < zMax; }
  // Returns the tile's corner.
  engine::Vector3 getPos() const { return {float(x) * terrainSize, 0, float(z) * terrainSize}; }
  // Returns the valid keys of the block of nine around this one, from the top left.
  std::vector<TerrainKey> getNeighbors() const;
  // Returns the path of the tile's terrain data.
  std::string ToString() const;
  bool operator==(const TerrainKey&) const = default;
};

// Loads the tiles of land around the reported positions, and closes the gaps between them. An
// application has one at most.
class TerrainManager : public engine::Component {
 public:
  // Keeps the tiles around a position loaded for the next second.
  static void reportLocation(const engine::Vector3& position);
  // Returns none for a tile that is not loaded.
  engine::Ref<engine::Terrain> getTerrain(TerrainKey tk) const;
  void setNeighbors(TerrainKey tk);

  void OnCreate() override;
  void OnStart() override;

 private:
  struct TerrainValue {
    engine::Ref<engine::Terrain> terrain;
    double lastNeeded = 0;  // time until which the tile is needed
    bool isLoading = false;
  };

  void Manage();
  engine::Routine Load(TerrainKey tk);

  std::array<std::array<TerrainValue, TerrainKey::zMax>, TerrainKey::xMax> terrainDictionary;
  double lastSetNeighbors = 0;  // when to close the gaps again; 0 if there is no need
};

}  // namespace presentation
