#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"

namespace ui {

// How the map that is shown now relates to the world. World points are (x, z) in metres; points of
// the map are interface units from the lower left corner of its picture.
struct MapView {
  engine::Vector2 TerrainSize{1, 1};  // metres
  engine::Vector2 Padding;            // the world point at the picture's corner
  engine::Vector2 MapSize{1, 1};      // The terrain's size in interface units.
  engine::Vector2 FrameSize;          // The size of the visible part.
  float IconScale = 1;
  bool IsFull = false;

  // Units for a metre.
  float Scale() const { return MapSize.x / TerrainSize.x; }
  engine::Vector2 ToMap(engine::Vector2 world) const { return ToMapUnpadded(world - Padding); }
  // Pings leave the padding out, on their way to the server and back.
  engine::Vector2 ToMapUnpadded(engine::Vector2 world) const {
    return {world.x / TerrainSize.x * MapSize.x, world.y / TerrainSize.y * MapSize.y};
  }
  engine::Vector2 ToWorldUnpadded(engine::Vector2 point) const {
    return {point.x / MapSize.x * TerrainSize.x, point.y / MapSize.y * TerrainSize.y};
  }
};

inline engine::Vector2 GroundPoint(const engine::Vector3& position) {
  return {position.x, position.z};
}

}  // namespace ui
