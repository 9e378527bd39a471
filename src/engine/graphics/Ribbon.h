#pragma once

#include <vector>

#include "engine/graphics/DrawList.h"
#include "engine/math/Color.h"

namespace engine {

struct RibbonPoint {
  Vector3 Position;  // in the world
  float Width = 0;
  engine::Color Color;
};

// Adds a band along the points whose flat side faces the camera.
void AddRibbon(DrawList& list, const std::vector<RibbonPoint>& points);

}  // namespace engine
