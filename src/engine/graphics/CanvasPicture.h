#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/Texture.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Vector2.h"

namespace engine {

struct CanvasVertex {
  Vector2 Position;  // in canvas units, from the canvas's centre
  Vector2 Uv;
  uint32_t Color = 0xffffffff;  // bytes r, g, b, a
};

// Triangles that are drawn in one go.
struct CanvasBatch {
  Shared<Texture> Picture;  // none: white
  uint32_t FirstIndex = 0;
  uint32_t IndexCount = 0;
  bool IsClipped = false;
  Rect Clip;  // in canvas units
  bool IsAdditive = false;
  Shared<Texture> Mask;  // its alpha, spread over MaskArea, weakens what is drawn
  Rect MaskArea;
};

// What one canvas wants drawn this frame, back to front. The interface toolkit fills it during
// Layout; the renderer draws it during Draw.
struct CanvasPicture {
  std::vector<CanvasVertex> Vertices;
  std::vector<uint32_t> Indices;
  std::vector<CanvasBatch> Batches;

  Vector2 Size;  // canvas units that fill the screen
  int SortingOrder = 0;
  int Layer = 0;           // render layer, for cameras that leave some out
  bool IsInWorld = false;  // then ToWorld places it and cameras see it
  Matrix4 ToWorld;

  void Clear();
};

// Hands the renderer a picture to draw this frame; it must live until the end of the frame. Does
// nothing where there is no display.
void DrawCanvas(const CanvasPicture& picture);

}  // namespace engine
