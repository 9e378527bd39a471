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
  if (any(lessThan(canvasPosition, clip.xy)) || any(greaterThan(canvasPosition, clip.zw))) discard;
  result = texture(picture, pictureUv) * tint;
  result.a *= texture(mask, (canvasPosition - maskArea.xy) * maskArea.zw).a;
})";

constexpr float Everywhere = 1e9f;

}  // namespace

CanvasDrawer::CanvasDrawer()
    : m_Shader(VertexSource, FragmentSource),
      m_ToClip(m_Shader.Uniform("toClip")),
      m_Clip(m_Shader.Uniform("clip")),
      m_MaskArea(m_Shader.Uniform("maskArea")),
      m_Triangles(sizeof(CanvasVertex),
                  {{0, 2, TriangleBuffer::Kind::Floats, offsetof(CanvasVertex, Position)},
                   {1, 2, TriangleBuffer::Kind::Floats, offsetof(CanvasVertex, Uv)},
                   {2, 4, TriangleBuffer::Kind::ByteParts, offsetof(CanvasVertex, Color)}}) {
  m_Shader.Use();
  glUniform1i(m_Shader.Uniform("picture"), 0);
  glUniform1i(m_Shader.Uniform("mask"), 1);
}

void CanvasDrawer::Draw(const CanvasPicture& picture, const Matrix4& toClip) {
  if (picture.Indices.empty()) return;
  m_Shader.Use();
  glUniformMatrix4fv(m_ToClip, 1, GL_FALSE, toClip.Data());
  m_Triangles.Fill(picture.Vertices, picture.Indices);
  glEnable(GL_BLEND);
  glDisable(GL_CULL_FACE);
  for (const CanvasBatch& batch : picture.Batches) {
    BindTexture(1, batch.Mask.Get());
    BindTexture(0, batch.Picture.Get());
    if (batch.IsClipped) {
      const Vector2 max = batch.Clip.Max();
      glUniform4f(m_Clip, batch.Clip.x, batch.Clip.y, max.x, max.y);
    } else {
      glUniform4f(m_Clip, -Everywhere, -Everywhere, Everywhere, Everywhere);
    }
    const Rect& area = batch.MaskArea;
    if (batch.Mask && area.width > 0 && area.height > 0) {
      glUniform4f(m_MaskArea, area.x, area.y, 1 / area.width, 1 / area.height);
    } else {
      glUniform4f(m_MaskArea, 0, 0, 0, 0);
    }
    SelectMixing(batch.IsAdditive);
    TriangleBuffer::Draw(batch.FirstIndex, batch.IndexCount);
  }
  glDisable(GL_BLEND);
}

}  // namespace engine
