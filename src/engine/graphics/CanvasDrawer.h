#pragma once

#include "engine/graphics/CanvasPicture.h"
#include "engine/graphics/DeviceHandle.h"
#include "engine/graphics/ShaderProgram.h"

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
  DeviceHandle m_Layout{DeviceKind::VertexArray};
  DeviceHandle m_Vertices{DeviceKind::Buffer};
  DeviceHandle m_Indices{DeviceKind::Buffer};
};

}  // namespace engine
