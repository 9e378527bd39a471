/*
 * Runs a given calculation for each pixel of the current frame buffer, by wrapping its source into
 * a complete shader and drawing one large triangle.
 */
#include "engine/graphics/PictureDrawer.h"

#include <GLES3/gl3.h>

namespace engine {
namespace {

// A triangle that covers the whole picture.
constexpr const char* VertexSource = R"(
out vec2 place;

void main() {
  place = vec2(gl_VertexID % 2, gl_VertexID / 2) * 2.0;
  gl_Position = vec4(place * 2.0 - 1.0, 0.0, 1.0);
})";

constexpr const char* FragmentStart = R"(
uniform highp sampler2D first;
uniform sampler2D second;
uniform vec4 values[4];
)";

constexpr const char* FragmentEnd = R"(
in vec2 place;
out vec4 result;

void main() {
  result = calculate(place);
})";

}  // namespace

PictureDrawer::PictureDrawer(const std::string& source)
    : m_Shader(VertexSource, FragmentStart + source + FragmentEnd),
      m_Values(m_Shader.Uniform("values")) {
  // Uniforms can only be set while their program is in use. They stay with it, so once is enough.
  m_Shader.Use();
  glUniform1i(m_Shader.Uniform("first"), 0);
  glUniform1i(m_Shader.Uniform("second"), 1);
}

void PictureDrawer::Draw(std::initializer_list<Vector4> values) const {
  m_Shader.Use();
  // Values that are not passed keep what an earlier call set.
  if (values.size() > 0) glUniform4fv(m_Values, GLsizei(values.size()), &values.begin()->x);
  glBindVertexArray(m_NoVertices.Id());
  // The corners are (-1, -1), (3, -1) and (-1, 3), calculated from the vertex number without a
  // buffer.
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace engine
