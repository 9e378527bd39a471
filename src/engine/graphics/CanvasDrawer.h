#pragma once

#include "engine/graphics/CanvasPicture.h"
#include "engine/graphics/ShaderProgram.h"
#include "engine/graphics/TriangleBuffer.h"

namespace engine {

// Draws the pictures that the interface hands over.
class CanvasDrawer {
 public:
  CanvasDrawer();
  // From canvas units to the clip space of the place that is being drawn to.
  void Draw(const CanvasPicture& picture, const Matrix4& toClip);

 private:
  ShaderProgram m_Shader;
  int m_ToClip;
  int m_Clip;
  int m_MaskArea;
  TriangleBuffer m_Triangles;
};

}  // namespace engine
