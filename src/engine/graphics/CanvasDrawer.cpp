#include "engine/graphics/CanvasDrawer.h"

#include <GLES3/gl3.h>

#include "engine/graphics/TextureOnDevice.h"
#include "engine/text/GlyphAtlas.h"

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
  result = tint;
#ifdef TEXTURED
  result *= texture(picture, pictureUv);
#endif
#ifdef CLIPPED
  if (any(lessThan(canvasPosition, clip.xy)) || any(greaterThan(canvasPosition, clip.zw))) discard;
#endif
#ifdef MASKED
  result.a *= texture(mask, (canvasPosition - maskArea.xy) * maskArea.zw).a;
#endif
})";

// Plain shapes share their batch with letters, by reading a white pixel of the letters' picture.
// From this many square units on they are worth a call of their own, which reads no picture.
constexpr float LargeArea = 4000;

// Triangles in a row that have no picture.
struct PlainRun {
  uint32_t End = 0;  // index
  float Area = 0;
};

PlainRun FindPlainRun(const CanvasPicture& picture, uint32_t first, uint32_t end) {
  PlainRun run{.End = first};
  for (; run.End < end; run.End += 3) {
    const auto corner = [&](uint32_t i) -> auto& {
      return picture.Vertices[picture.Indices[run.End + i]];
    };
    const CanvasVertex &a = corner(0), &b = corner(1), &c = corner(2);
    if (a.Uv != GlyphAtlas::White || b.Uv != GlyphAtlas::White || c.Uv != GlyphAtlas::White) break;
    const Vector2 ab = b.Position - a.Position, ac = c.Position - a.Position;
    run.Area += std::fabs(ab.x * ac.y - ab.y * ac.x) / 2;
  }
  return run;
}

}  // namespace

CanvasDrawer::Program::Program(int features)
    : Shader(VertexSource, std::string(features & Textured ? "#define TEXTURED\n" : "") +
                               (features & Clipped ? "#define CLIPPED\n" : "") +
                               (features & Masked ? "#define MASKED\n" : "") + FragmentSource),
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
  for (const CanvasBatch& batch : picture.Batches) DrawBatch(picture, batch, toClip);
  glDisable(GL_BLEND);
}

void CanvasDrawer::DrawBatch(const CanvasPicture& picture, const CanvasBatch& batch,
                             const Matrix4& toClip) {
  BindTexture(0, batch.Picture.Get());
  SelectMixing(batch.IsAdditive);
  uint32_t drawn = batch.FirstIndex;
  const auto drawUpTo = [&](uint32_t index, bool isTextured) {
    if (index == drawn) return;
    Use(batch, isTextured, toClip);
    TriangleBuffer::Draw(drawn, index - drawn);
    drawn = index;
  };
  const uint32_t end = batch.FirstIndex + batch.IndexCount;
  for (uint32_t index = drawn; index < end;) {
    const PlainRun run = FindPlainRun(picture, index, end);
    if (run.Area >= LargeArea) {
      drawUpTo(index, true);
      drawUpTo(run.End, false);
    }
    index = run.End + 3;
  }
  drawUpTo(end, true);
}

void CanvasDrawer::Use(const CanvasBatch& batch, bool isTextured, const Matrix4& toClip) {
  const Rect& area = batch.MaskArea;
  const bool isMasked = batch.Mask && area.width > 0 && area.height > 0;
  const int features =
      (isTextured ? Textured : 0) | (batch.IsClipped ? Clipped : 0) | (isMasked ? Masked : 0);
  std::optional<Program>& program = m_Programs[std::size_t(features)];
  if (!program) program.emplace(features);
  program->Shader.Use();
  glUniformMatrix4fv(program->ToClip, 1, GL_FALSE, toClip.Data());
  if (isMasked) {
    BindTexture(1, batch.Mask.Get());
    glUniform4f(program->MaskArea, area.x, area.y, 1 / area.width, 1 / area.height);
  }
  if (batch.IsClipped) {
    const Vector2 max = batch.Clip.Max();
    glUniform4f(program->Clip, batch.Clip.x, batch.Clip.y, max.x, max.y);
  }
}

}  // namespace engine
