#pragma once

#include "engine/core/Component.h"
#include "engine/graphics/Texture.h"
#include "presentation/map/fog/FogField.h"

namespace presentation {

// The grid of a scene's fog of war, centred on its object, and the texture that shows it.
class FogOfWarGrid : public engine::Component {
 public:
  float xSize = 0;  // these three are in metres
  float zSize = 0;
  float gridSize = 1;
  int32_t blurIter = 1;
  FogField Field;
  // One pixel for each cell, rotated by 180 degrees. Red is explored, green is visible now, and
  // blue was visible before.
  engine::Shared<engine::Texture> fogTextrue;

  // Returns the scene's grid, or none.
  static engine::Ref<FogOfWarGrid> inst();
  void setMapData(int32_t index, int32_t value) { Field.mapData.at(index) = value; }
  int32_t getMapData(int32_t index) const { return Field.mapData.at(index); }
  void UpdateTexture();

  void OnCreate() override;

  FIELDS(xSize, zSize, gridSize, blurIter)
};

}  // namespace presentation
