#include "engine/graphics/CanvasDrawer.h"

#include <GLES3/gl3.h>

#include "engine/graphics/TextureOnDevice.h"

namespace engine {
namespace {

constexpr const char* VertexSource = R"(
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
uniform mat4 toClip;
out vec2 canvasPosition;
out vec2 pictureUv;
out vec4 tint;

void main() {
  canvasPosition = position;
  pictureUv = uv;
  tint = color;
  gl_Position = toClip * vec4(position, 0.0, 1.0);
})";

constexpr const char* FragmentSource = R"(
uniform sampler2D picture;
uniform sampler2D mask;
uniform vec4 clip;      // lowest and highest corner
uniform vec4 maskArea;  // lowest corner, 1 / size
in vec2 canvasPosition;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
  result = texture(picture, pictureUv) * tint;
#ifdef CLIPPED
  if (any(lessThan(canvasPosition, clip.xy)) || any(greaterThan(canvasPosition, clip.zw))) discard;
#endif
#ifdef MASKED
  result.a *= texture(mask, (canvasPosition - maskArea.xy) * maskArea.zw).a;
#endif
})";

constexpr float Everywhere = 1e9f;

}  // namespace

CanvasDrawer::Program::Program(const char* definitions)
    : Shader(VertexSource, definitions + std::string(FragmentSource)),
      ToClip(Shader.Uniform("toClip")),
      Clip(Shader.Uniform("clip")),
      MaskArea(Shader.Uniform("maskArea")) {
  Shader.Use();
  glUniform1i(Shader.Uniform("picture"), 0);
  glUniform1i(Shader.Uniform("mask"), 1);
}

CanvasDrawer::CanvasDrawer()
    : m_Triangles(sizeof(CanvasVertex),
                  {{0, 2, TriangleBuffer::Kind::Floats, offsetof(CanvasVertex, Position)},
                   {1, 2, TriangleBuffer::Kind::Floats, offsetof(CanvasVertex, Uv)},
                   {2, 4, TriangleBuffer::Kind::ByteParts, offsetof(CanvasVertex, Color)}}) {}

void CanvasDrawer::Draw(const CanvasPicture& picture, const Matrix4& toClip) {
  if (picture.Indices.empty()) return;
  m_Triangles.Fill(picture.Vertices, picture.Indices);
  glEnable(GL_BLEND);
  glDisable(GL_CULL_FACE);
  const Program* current = nullptr;
  for (const CanvasBatch& batch : picture.Batches) {
    const Rect& area = batch.MaskArea;
    const bool isMasked = batch.Mask && area.width > 0 && area.height > 0;
    const Program& program = isMasked ? m_Masked : batch.IsClipped ? m_Clipped : m_Plain;
    if (&program != current) {
      current = &program;
      program.Shader.Use();
      glUniformMatrix4fv(program.ToClip, 1, GL_FALSE, toClip.Data());
    }
    if (isMasked) {
      BindTexture(1, batch.Mask.Get());
      glUniform4f(program.MaskArea, area.x, area.y, 1 / area.width, 1 / area.height);
    }
    BindTexture(0, batch.Picture.Get());
    if (batch.IsClipped) {
      const Vector2 max = batch.Clip.Max();
      glUniform4f(program.Clip, batch.Clip.x, batch.Clip.y, max.x, max.y);
    } else if (isMasked) {
      glUniform4f(program.Clip, -Everywhere, -Everywhere, Everywhere, Everywhere);
    }
    SelectMixing(batch.IsAdditive);
    TriangleBuffer::Draw(batch.FirstIndex, batch.IndexCount);
  }
  glDisable(GL_BLEND);
}

}  // namespace engine
