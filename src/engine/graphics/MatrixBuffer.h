#pragma once

#include <vector>

#include "engine/graphics/DeviceHandle.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Vector4.h"

namespace engine {

// The placements of everything that one camera draws, as a texture that vertex shaders read. It has
// room for any number of bones, and lets equal meshes be drawn in one go.
class MatrixBuffer {
 public:
  void Clear() { m_Rows.clear(); }
  int Count() const { return int(m_Rows.size() / 3); }
  void Add(const Matrix4& toWorld);
  // Hands all to the device and selects them for drawing.
  void Bind(int unit);

  // Matrices in one line of the texture; shaders must agree.
  static constexpr int LineLength = 256;

 private:
  std::vector<Vector4> m_Rows;
  DeviceHandle m_Texture;
  int m_Lines = 0;
};

}  // namespace engine
