#pragma once

#include <vector>

#include "engine/graphics/DeviceHandle.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Vector4.h"

namespace engine {

// The matrices of everything that one camera draws, in a texture that vertex shaders read. That
// allows any number of bones, and equal meshes in a single draw call.
class MatrixBuffer {
 public:
  void Clear() { m_Rows.clear(); }
  int Count() const { return int(m_Rows.size() / 3); }
  void Add(const Matrix4& toWorld);
  // Uploads all matrices and selects the texture for drawing.
  void Bind(int unit);

  // Number of matrices in one row of the texture. The shaders use the same value.
  static constexpr int LineLength = 256;

 private:
  std::vector<Vector4> m_Rows;
  DeviceHandle m_Texture;
  int m_Lines = 0;
};

}  // namespace engine
