/*
 * Stores the fog as a grid of cells in parallel arrays. setFlag marks cells, UpdateFogInThread
 * turns the marks into the new visibility and clears them, and blurFog softens the result and
 * records what was explored. The blur has to follow the update, which overwrites Seen with the raw
 * marks.
 */
#include "presentation/map/fog/FogField.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace presentation {

void FogField::Resize(int32_t columns, int32_t rows) {
  // A negative size would become a huge count when converted to std::size_t.
  xNum = std::max(columns, 0);
  zNum = std::max(rows, 0);
  const std::size_t count = std::size_t(xNum) * std::size_t(zNum);
  mapData.assign(count, 0);
  colorBuff.assign(count, {});
  hasArrived.assign(count, 0);
}

engine::Vector3 FogField::getGirdByPos(const engine::Vector3& pos) const {
  const engine::Vector3 cells = (pos - startPos) / gridSize;
  return {std::floor(cells.x), 0, std::floor(cells.z)};
}

engine::Vector3 FogField::getCenterPos(int32_t x, int32_t z) const {
  return startPos + engine::Vector3(float(x) + 0.5f, 0, float(z) + 0.5f) * gridSize;
}

bool FogField::IsVisible(int32_t x, int32_t z) const {
  // After one blur pass, an unseen cell beside a straight edge of a seen area has 0.15 + 2 * 0.05
  // = 0.25 and stays hidden.
  return Contains(x, z) && colorBuff[getIndex(x, z)].Seen > 0.3f;
}

void FogField::setFlag(int32_t x, int32_t z) {
  if (Contains(x, z)) hasArrived[getIndex(x, z)] = 1;
}

bool FogField::UpdateFogInThread(float blendTime) {
  // Without a new mark the last visibility is kept.
  if (std::ranges::find(hasArrived, 1) == hasArrived.end()) return false;
  for (std::size_t i = 0; i < colorBuff.size(); ++i) {
    Cell& cell = colorBuff[i];
    // Must read Seen before the next line replaces it.
    cell.Before = engine::Lerp(cell.Before, cell.Seen, blendTime + 0.05f);
    cell.Seen = std::exchange(hasArrived[i], 0);
  }
  return true;
}

void FogField::blurFog(int32_t passes) {
  constexpr float weights[] = {0.2f, 0.15f, 0.05f};  // the cell itself, its sides and its corners
  for (int32_t pass = 0; pass < passes; ++pass) {
    // Reads from a copy, so that cells already blurred in this pass do not affect their
    // neighbours.
    const std::vector<Cell> sharp = colorBuff;
    const auto blurred = [&](int32_t x, int32_t z) {
      float sum = 0;
      for (const int32_t dz : {-1, 0, 1}) {
        for (const int32_t dx : {-1, 0, 1}) {
          // At the border the nearest cell replaces a missing one, so the weights still add up to
          // 0.2 + 4 * 0.15 + 4 * 0.05 = 1.
          const int32_t index =
              getIndex(std::clamp(x + dx, 0, xNum - 1), std::clamp(z + dz, 0, zNum - 1));
          sum += sharp[index].Seen * weights[dx * dx + dz * dz];
        }
      }
      return sum;
    };
    for (int32_t z = 0; z < zNum; ++z) {
      for (int32_t x = 0; x < xNum; ++x) colorBuff[getIndex(x, z)].Seen = blurred(x, z);
    }
  }
  for (Cell& cell : colorBuff) cell.Explored = std::max(cell.Explored, cell.Seen);
}

}  // namespace presentation
