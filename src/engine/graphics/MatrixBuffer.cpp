/*
 * Collects matrices as rows of four floats and uploads them to a texture. The last row of a matrix
 * is left out, so each takes three texels. Add must come before Bind.
 */
#include "engine/graphics/MatrixBuffer.h"

#include <GLES3/gl3.h>

namespace engine {

void MatrixBuffer::Add(const Matrix4& toWorld) {
  for (int row = 0; row < 3; ++row) {
    m_Rows.emplace_back(toWorld.At(row, 0), toWorld.At(row, 1), toWorld.At(row, 2),
                        toWorld.At(row, 3));
  }
}

void MatrixBuffer::Bind(int unit) {
  constexpr int width = LineLength * 3;
  const int lines = (Count() + LineLength - 1) / LineLength;
  glActiveTexture(GLenum(GL_TEXTURE0 + unit));
  if (lines > m_Lines) {
    m_Lines = lines * 2;
    m_Texture = DeviceHandle(DeviceKind::Texture);
    glBindTexture(GL_TEXTURE_2D, m_Texture.Id());
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA32F, width, m_Lines);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
  }
  glBindTexture(GL_TEXTURE_2D, m_Texture.Id());
  if (lines == 0) return;
  // Whole lines are uploaded, so the last one is padded: 300 matrices need 2 lines, and Count() is
  // 512 afterwards.
  m_Rows.resize(std::size_t(lines) * width);
  glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width, lines, GL_RGBA, GL_FLOAT, m_Rows.data());
}

}  // namespace engine
