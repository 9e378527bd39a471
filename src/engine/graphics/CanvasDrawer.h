#pragma once

#include <array>
#include <optional>
#include <span>
#include <unordered_map>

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
  // Tells what identifies the triangles of a picture that will be drawn. 0: nothing does.
  void Expect(const CanvasPicture& picture, uint64_t look);
  // Frees the triangles of pictures that were not expected in this frame.
  void ForgetHidden();
  // Draws some batches of the picture into the current frame buffer.
  void Draw(const CanvasPicture& picture, std::span<const CanvasBatch> batches,
            const Matrix4& toClip);

 private:
  // Pictures, clipping and masks take time for each pixel, so there is a separate program for each
  // combination.
  enum Feature { Textured = 1, Clipped = 2, Masked = 4, Stacked = 8 };
  struct Program {
    explicit Program(int features);
    ShaderProgram Shader;
    int ToClip;
    int Clip;
    int MaskArea;
  };

  // The triangles of a picture on the graphics device.
  struct Uploaded {
    std::optional<TriangleBuffer> Triangles;
    uint64_t Look = 0;
    uint64_t Expected = 0;
    bool IsExpected = false;
  };

  void Select(const CanvasPicture& picture);
  void DrawBatch(const CanvasPicture& picture, const CanvasBatch& batch, const Matrix4& toClip);
  void Use(const CanvasBatch& batch, bool isTextured, const Matrix4& toClip);

  // By combination of features; created on first use.
  std::array<std::optional<Program>, 16> m_Programs;
  std::unordered_map<const CanvasPicture*, Uploaded> m_Uploaded;
  bool m_ClipsPixels = false;
};

}  // namespace engine
