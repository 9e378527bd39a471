#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/Texture.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Vector2.h"

namespace engine {

struct CanvasVertex {
  Vector2 Position;  // in canvas units, from the centre of the canvas
  Vector2 Uv;
  uint32_t Color = 0xffffffff;  // bytes r, g, b, a
};

// Triangles for one draw call.
struct CanvasBatch {
  Shared<Texture> Picture;  // none: plain white
  uint32_t FirstIndex = 0;
  uint32_t IndexCount = 0;
  bool IsClipped = false;
  Rect Clip;  // in canvas units
  bool IsAdditive = false;
  // Its alpha, stretched over MaskArea, is multiplied with that of the triangles.
  Shared<Texture> Mask;
  Rect MaskArea;
};

// What a canvas shows in this frame, from back to front. The interface fills it in the Layout
// phase, and the renderer draws it in the Draw phase.
struct CanvasPicture {
  std::vector<CanvasVertex> Vertices;
  std::vector<uint32_t> Indices;
  std::vector<CanvasBatch> Batches;

  Vector2 Size;  // size of the screen in canvas units
  int SortingOrder = 0;
  int Layer = 0;           // cameras can exclude it
  bool IsInWorld = false;  // drawn by cameras at the position in ToWorld
  Matrix4 ToWorld;

  void Clear();
};

// Adds a picture to the present frame. It must exist until the end of the frame. Does nothing
// without a display.
void DrawCanvas(const CanvasPicture& picture);

}  // namespace engine
