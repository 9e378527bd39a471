#include "presentation/map/fog/CalcFog.h"

#include <cmath>
#include <limits>

namespace presentation {
namespace {

// Walks from a cell towards the centre. Returns whether no cell on the way blocks the view.
bool checkCanGoForward(const FogField& field, int32_t x, int32_t z, int32_t centx, int32_t centz) {
  const int32_t dx = centx - x, dz = centz - z;
  // Returns how long the way across one cell is along an axis. The unit does not matter.
  const auto across = [](int32_t way) {
    return way ? 1 / std::fabs(float(way)) : std::numeric_limits<float>::infinity();
  };
  float nextX = across(dx), nextZ = across(dz);
  for (int32_t ox = 0, oz = 0; ox * ox + oz * oz < dx * dx + dz * dz;) {
    if (nextX < nextZ) {
      ox += dx < 0 ? -1 : 1;
      nextX += across(dx);
    } else {
      oz += dz < 0 ? -1 : 1;
      nextZ += across(dz);
    }
    if (field.Blocks(x + ox, z + oz)) return false;
  }
  return true;
}

}  // namespace

void SimpleCalcFog(FogField& field, const engine::Vector3& pos, float radius) {
  const float reach = radius / field.gridSize;
  const int32_t r = int32_t(engine::RoundHalfEven(reach));
  const engine::Vector3 cells = (pos - field.startPos) / field.gridSize;
  const int32_t cx = int32_t(std::ceil(cells.x)), cz = int32_t(std::ceil(cells.z));
  for (int32_t dx = -r; dx <= r; ++dx) {
    for (int32_t dz = -r; dz <= r; ++dz) {
      if (float(dx * dx + dz * dz) < reach * reach) field.setFlag(cx + dx, cz + dz);
    }
  }
}

void AdvanceCalcFog(FogField& field, const engine::Vector3& pos, float radius) {
  const engine::Vector3 center = field.getGirdByPos(pos);
  const int32_t cx = int32_t(center.x), cz = int32_t(center.z), r = int32_t(radius);
  if (!field.Contains(cx, cz) || field.Blocks(cx, cz)) return;
  for (int32_t dx = -r; dx <= r; ++dx) {
    for (int32_t dz = -r; dz <= r; ++dz) {
      if (float(dx * dx + dz * dz) > radius * radius) continue;
      if (checkCanGoForward(field, cx + dx, cz + dz, cx, cz)) field.setFlag(cx + dx, cz + dz);
    }
  }
}

}  // namespace presentation
