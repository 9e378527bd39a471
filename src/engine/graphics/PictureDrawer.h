#pragma once

#include <initializer_list>
#include <string>

#include "engine/graphics/ShaderProgram.h"
#include "engine/math/Vector4.h"

namespace engine {

// Calculates whole pictures from others, pixel by pixel.
class PictureDrawer {
 public:
  // The source of a function "vec4 calculate(vec2 place)", place being 0..1. It reads the pictures
  // that are selected first to third as "first", "second" and "third", and "values".
  explicit PictureDrawer(const std::string& source);

  // Fills the place that is selected for drawing. Takes up to four values.
  void Draw(std::initializer_list<Vector4> values = {}) const;

 private:
  ShaderProgram m_Shader;
  int m_Values;
  DeviceHandle m_NoVertices{DeviceKind::VertexArray};
};

}  // namespace engine
