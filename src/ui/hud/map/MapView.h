#pragma once

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"

namespace ui {

// Converts between the world and the present map. World points are (x, z) in metres. Map points are
// interface units from the lower left corner of the picture.
struct MapView {
  engine::Vector2 TerrainSize{1, 1};  // metres
  engine::Vector2 Padding;            // world position of the picture's corner
  engine::Vector2 MapSize{1, 1};      // size of the terrain in interface units
  engine::Vector2 FrameSize;          // size of the visible part
  float IconScale = 1;
  bool IsFull = false;

  // Units per metre.
  float Scale() const { return MapSize.x / TerrainSize.x; }
  engine::Vector2 ToMap(engine::Vector2 world) const { return ToMapUnpadded(world - Padding); }
  // Pings do not include the padding, when they are sent and when they are received.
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
