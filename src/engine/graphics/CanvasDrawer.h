#pragma once

#include "engine/graphics/CanvasPicture.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/TriangleBuffer.h"

namespace engine {

// Draws the pictures of canvases.
class CanvasDrawer {
 public:
  CanvasDrawer();
  // Draws into the place that is selected for drawing.
  void Draw(const CanvasPicture& picture, const Matrix4& toClip);

 private:
  // Clipping and masks cost something for each pixel, so only the batches that need them pay.
  struct Program {
    explicit Program(const char* definitions);
    ShaderProgram Shader;
    int ToClip;
    int Clip;
    int MaskArea;
  };

  Program m_Plain{""};
  Program m_Clipped{"#define CLIPPED\n"};
  Program m_Masked{"#define CLIPPED\n#define MASKED\n"};
  TriangleBuffer m_Triangles;
};

}  // namespace engine
