#pragma once

#include <initializer_list>
#include <string>

#include "engine/graphics/ShaderProgram.h"
#include "engine/math/Vector4.h"

namespace engine {

// Calculates a picture from others with a shader.
class PictureDrawer {
 public:
  // The source must define "vec4 calculate(vec2 place)", in which the coordinates of place run from
  // 0 to 1. It can read the two selected pictures "first" and "second", and "values".
  explicit PictureDrawer(const std::string& source);

  // Fills the frame buffer that is selected at present. Takes up to four values.
  void Draw(std::initializer_list<Vector4> values = {}) const;

 private:
  ShaderProgram m_Shader;
  int m_Values;
  DeviceHandle m_NoVertices{DeviceKind::VertexArray};
};

}  // namespace engine
