#pragma once

#include <cstdint>
#include <vector>

#include "engine/math/Vector3.h"

namespace presentation {

// The cells of the fog of war with their state. It is plain data, so that a worker thread can use
// it.
struct FogField {
  // The highest value of `Seen` so far, the present value, and the value from which the picture
  // fades. All are from 0 to 1.
  struct Cell {
    float Explored = 0;
    float Seen = 0;
    float Before = 0;
  };

  int32_t xNum = 0;
  int32_t zNum = 0;
  float gridSize = 1;
  engine::Vector3 startPos;
  std::vector<int32_t> mapData;  // 1: the cell blocks the view
  std::vector<Cell> colorBuff;
  std::vector<uint8_t> hasArrived;  // marks the cells that are visible in this calculation

  void Resize(int32_t columns, int32_t rows);
  bool Contains(int32_t x, int32_t z) const { return x >= 0 && x < xNum && z >= 0 && z < zNum; }
  int32_t getIndex(int32_t x, int32_t z) const { return xNum * z + x; }
  // Returns column and row as x and z.
  engine::Vector3 getGirdByPos(const engine::Vector3& pos) const;
  engine::Vector3 getCenterPos(int32_t x, int32_t z) const;
  bool Blocks(int32_t x, int32_t z) const { return Contains(x, z) && mapData[getIndex(x, z)] == 1; }
  bool IsVisible(int32_t x, int32_t z) const;

  void setFlag(int32_t x, int32_t z);
  // Updates the cells from the marks. False if there is no mark; nothing changes then.
  bool UpdateFogInThread(float blendTime);
  void blurFog(int32_t passes);
};

}  // namespace presentation
