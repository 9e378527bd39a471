#pragma once

#include "engine/graphics/ShaderProgram.h"

namespace engine {

class Camera;

// Draws the sky where a camera has drawn nothing else.
class SkyDrawer {
 public:
  SkyDrawer();
  void Draw(const Camera& camera) const;

 private:
  ShaderProgram m_Shader;
  int m_Corner;
  int m_Right;
  int m_Up;
  int m_Above;
  int m_Horizon;
  int m_Fog;
  DeviceHandle m_NoVertices{DeviceKind::VertexArray};
};

}  // namespace engine
