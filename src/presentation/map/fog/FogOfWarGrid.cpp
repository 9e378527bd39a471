/*
 * Sizes the fog cells and their texture alike on creation, so that UpdateTexture can later copy
 * colorBuff to the pixels one to one.
 */
#include "presentation/map/fog/FogOfWarGrid.h"

#include <cmath>
#include <cstring>

#include "engine/core/Application.h"
#include "engine/core/Object.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(FogOfWarGrid, "Zarn.Vorn.FogOfWar.FogOfWarGrid");

engine::Ref<FogOfWarGrid> FogOfWarGrid::inst() {
  return engine::Local<engine::Ref<FogOfWarGrid>>();
}

void FogOfWarGrid::OnCreate() {
  engine::Local<engine::Ref<FogOfWarGrid>>() = this;
  Field.gridSize = gridSize;
  Field.startPos = GetObject().Position() - engine::Vector3(xSize / 2, 0, zSize / 2);
  // Rounding up covers the whole area: 10 metres with cells of 3 metres give 4 columns.
  Field.Resize(int32_t(std::ceil(xSize / gridSize)), int32_t(std::ceil(zSize / gridSize)));
  fogTextrue = engine::New<engine::Texture>(Field.xNum, Field.zNum);
}

void FogOfWarGrid::UpdateTexture() {
  uint8_t* pixel = fogTextrue->Pixels().data();
  // Reading from the end gives the rotation: with 12 cells, cell 11 fills pixel 0.
  for (auto cell = Field.colorBuff.rbegin(); cell != Field.colorBuff.rend(); ++cell, pixel += 4) {
    const uint32_t color = engine::Color(cell->Explored, cell->Seen, cell->Before).Packed();
    std::memcpy(pixel, &color, 4);
  }
  fogTextrue->Changed();
}

}  // namespace presentation
