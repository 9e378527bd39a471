#pragma once

#include <array>
#include <optional>
#include <span>

#include "engine/graphics/CanvasPicture.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/TriangleBuffer.h"

namespace engine {

float TriangleArea(Vector2 a, Vector2 b, Vector2 c);
// Returns the pixels whose centres are in an area of a canvas that fills the screen.
Rect PixelsIn(const Rect& area, const CanvasPicture& canvas, Vector2 screen);

// Draws the pictures of canvases.
class CanvasDrawer {
 public:
  CanvasDrawer();
  // Draws some batches of the picture into the current frame buffer.
  void Draw(const CanvasPicture& picture, std::span<const CanvasBatch> batches,
            const Matrix4& toClip);

 private:
  // Pictures, clipping and masks take time for each pixel, so there is a separate program for each
  // combination.
  enum Feature { Textured = 1, Clipped = 2, Masked = 4 };
  struct Program {
    explicit Program(int features);
    ShaderProgram Shader;
    int ToClip;
    int Clip;
    int MaskArea;
  };

  void DrawBatch(const CanvasPicture& picture, const CanvasBatch& batch, const Matrix4& toClip);
  void Use(const CanvasBatch& batch, bool isTextured, const Matrix4& toClip);

  // By combination of features; created on first use.
  std::array<std::optional<Program>, 8> m_Programs;
  TriangleBuffer m_Triangles;
  bool m_ClipsPixels = false;
};

}  // namespace engine
