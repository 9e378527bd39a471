/*
 * Uploads the triangles of canvas pictures and draws them batch by batch, with a shader variant
 * chosen for what each stretch of triangles needs. In each frame, Expect has to name the pictures
 * before ForgetHidden runs, since that drops the unnamed ones and resets the marks. Draw then lets
 * Select reuse or refill the buffer, and DrawBatch splits a batch into draw calls, for which Use
 * sets the program and its uniforms. Uploads are keyed by the address of the picture.
 */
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
uniform vec4 maskArea;  // lowest corner, 1 / size
out vec2 canvasPosition;
out vec2 maskUv;
out vec2 pictureUv;
out vec4 tint;

void main() {
  canvasPosition = position;
  maskUv = (position - maskArea.xy) * maskArea.zw;
  pictureUv = uv;
  tint = color;
  gl_Position = toClip * vec4(position, 0.0, 1.0);
})";

constexpr const char* FragmentSource = R"(
#ifdef STACKED
uniform highp sampler2DArray picture;
#else
uniform sampler2D picture;
#endif
uniform sampler2D mask;
uniform vec4 clip;  // lowest and highest corner
in vec2 canvasPosition;
in vec2 maskUv;
in vec2 pictureUv;
in vec4 tint;
out vec4 result;

void main() {
  result = tint;
#ifdef STACKED
  float layer = floor(pictureUv.x / 2.0);  // see PictureStack::Place
  result *= texture(picture, vec3(pictureUv.x - layer * 2.0 - 0.5, pictureUv.y, layer));
#elif defined(TEXTURED)
  result *= texture(picture, pictureUv);
#endif
#ifdef CLIPPED
  if (any(lessThan(canvasPosition, clip.xy)) || any(greaterThan(canvasPosition, clip.zw))) discard;
#endif
#ifdef MASKED
  result.a *= texture(mask, maskUv).a;
#endif
})";

// Plain shapes are drawn together with letters, by reading a white pixel of the letters' texture.
// Shapes above this area, in square units, get a separate draw call without a texture, which is
// faster.
constexpr float LargeArea = 4000;

// Successive triangles without a picture that are either all opaque or all transparent.
struct PlainRun {
  uint32_t End = 0;  // index
  float Area = 0;
  bool IsOpaque = false;
};

// Collects whole triangles from first on, until one has a picture or differs in opacity from the
// first. If the very first has a picture, the run is empty, with End equal to first and an area of
// 0.
PlainRun FindPlainRun(const CanvasPicture& picture, uint32_t first, uint32_t end) {
  PlainRun run{.End = first};
  for (; run.End < end; run.End += 3) {
    const auto corner = [&](uint32_t i) -> auto& {
      return picture.Vertices[picture.Indices[run.End + i]];
    };
    const CanvasVertex &a = corner(0), &b = corner(1), &c = corner(2);
    if (a.Uv != GlyphAtlas::White || b.Uv != GlyphAtlas::White || c.Uv != GlyphAtlas::White) break;
    // The highest byte is alpha. The AND of the three is 0xff only if every corner is fully
    // opaque.
    const bool isOpaque = (a.Color & b.Color & c.Color) >> 24 == 0xff;
    if (run.End == first) run.IsOpaque = isOpaque;
    if (run.IsOpaque != isOpaque) break;
    run.Area += TriangleArea(a.Position, b.Position, c.Position);
  }
  return run;
}

}  // namespace

float TriangleArea(Vector2 a, Vector2 b, Vector2 c) {
  const Vector2 ab = b - a, ac = c - a;
  return std::fabs(ab.x * ac.y - ab.y * ac.x) / 2;
}

Rect PixelsIn(const Rect& area, const CanvasPicture& canvas, Vector2 screen) {
  if (area.width <= 0 || area.height <= 0) return {};
  constexpr float tolerance = 0.01f;
  // Pixel i has its centre at i + 0.5, so the first one inside is the place in pixels minus 0.5,
  // rounded up. On a canvas 200 wide and 400 pixels across, -50 lies at pixel 100 and gives
  // ceil(99.49) = 100. The tolerance keeps a centre that lies on the edge inside despite rounding.
  const auto first = [&](float place, float size, float pixels) {
    return Clamp(std::ceil((place / size + 0.5f) * pixels - 0.5f - tolerance), 0.0f, pixels);
  };
  // The end is exclusive: 50 on the same canvas lies at pixel 300 and gives floor(300.51) = 300,
  // so the width is 200 pixels.
  const auto end = [&](float place, float size, float pixels) {
    return Clamp(std::floor((place / size + 0.5f) * pixels + 0.5f + tolerance), 0.0f, pixels);
  };
  const Vector2 size = canvas.Size, max = area.Max();
  const Vector2 low{first(area.x, size.x, screen.x), first(area.y, size.y, screen.y)};
  const Vector2 high{end(max.x, size.x, screen.x), end(max.y, size.y, screen.y)};
  return {low, {std::max(high.x - low.x, 0.0f), std::max(high.y - low.y, 0.0f)}};
}

CanvasDrawer::Program::Program(int features)
    : Shader(VertexSource, std::string(features & Textured ? "#define TEXTURED\n" : "") +
                               (features & Stacked ? "#define STACKED\n" : "") +
                               (features & Clipped ? "#define CLIPPED\n" : "") +
                               (features & Masked ? "#define MASKED\n" : "") + FragmentSource),
      ToClip(Shader.Uniform("toClip")),
      Clip(Shader.Uniform("clip")),
      MaskArea(Shader.Uniform("maskArea")) {
  // glUniform1i writes to the program in use, and the program keeps the value. So the texture
  // units are set just once: 0 for the picture and 1 for the mask, matching the binds in DrawBatch
  // and Use.
  Shader.Use();
  glUniform1i(Shader.Uniform("picture"), 0);
  glUniform1i(Shader.Uniform("mask"), 1);
}

void CanvasDrawer::Expect(const CanvasPicture& picture, uint64_t look) {
  Uploaded& uploaded = m_Uploaded[&picture];
  uploaded.Expected = look;
  uploaded.IsExpected = true;
}

void CanvasDrawer::ForgetHidden() {
  std::erase_if(m_Uploaded, [](const auto& entry) { return !entry.second.IsExpected; });
  for (auto& [picture, uploaded] : m_Uploaded) uploaded.IsExpected = false;
}

void CanvasDrawer::Select(const CanvasPicture& picture) {
  auto& [triangles, look, expected, isExpected] = m_Uploaded[&picture];
  // An equal look means that the buffer is still right, so whoever changes the vertices must also
  // pass a new look to Expect. A look of 0 is filled again on each call.
  if (triangles && look == expected && look != 0) return triangles->Select();
  if (!triangles) {
    triangles.emplace(sizeof(CanvasVertex),
                      std::initializer_list<TriangleBuffer::Member>{
                          {0, 2, TriangleBuffer::Kind::Floats, offsetof(CanvasVertex, Position)},
                          {1, 2, TriangleBuffer::Kind::Floats, offsetof(CanvasVertex, Uv)},
                          {2, 4, TriangleBuffer::Kind::ByteParts, offsetof(CanvasVertex, Color)}});
  }
  triangles->Fill(picture.Vertices, picture.Indices);
  look = expected;
}

void CanvasDrawer::Draw(const CanvasPicture& picture, std::span<const CanvasBatch> batches,
                        const Matrix4& toClip) {
  if (picture.Indices.empty()) return;
  Select(picture);
  glEnable(GL_BLEND);
  glDisable(GL_CULL_FACE);
  // The width and height of the viewport serve as the screen in PixelsIn, so the scissor area
  // follows the size of the target being drawn to.
  GLint view[4];
  glGetIntegerv(GL_VIEWPORT, view);
  for (const CanvasBatch& batch : batches) {
    // This is cheaper than clipping in the shader, but only possible if the area is not rotated on
    // the screen.
    m_ClipsPixels = batch.IsClipped && !picture.IsInWorld;
    if (m_ClipsPixels) {
      const Rect area = PixelsIn(batch.Clip, picture, {float(view[2]), float(view[3])});
      glEnable(GL_SCISSOR_TEST);
      glScissor(GLint(area.x), GLint(area.y), GLsizei(area.width), GLsizei(area.height));
    }
    DrawBatch(picture, batch, toClip);
    if (m_ClipsPixels) glDisable(GL_SCISSOR_TEST);
  }
  glDisable(GL_BLEND);
}

// Walks through the batch and leaves triangles pending from drawn on, so that small plain shapes
// share a call with their neighbours. A large plain run first flushes what is pending, which keeps
// the order from back to front. If a 100 x 50 rectangle takes indices 300 to 306 of 600, its area
// of 5000 gives three calls: 0-300, 300-306 and 306-600.
void CanvasDrawer::DrawBatch(const CanvasPicture& picture, const CanvasBatch& batch,
                             const Matrix4& toClip) {
  const Shared<PictureStack> stack = batch.Picture.As<PictureStack>();
  stack ? stack->Bind(0) : BindTexture(0, batch.Picture.Get());
  SelectMixing(batch.IsAdditive);
  uint32_t drawn = batch.FirstIndex;
  const auto drawUpTo = [&](uint32_t index, bool isTextured, bool isOpaque = false) {
    if (index == drawn) return;
    Use(batch, isTextured, toClip);
    if (isOpaque) glDisable(GL_BLEND);
    TriangleBuffer::Draw(drawn, index - drawn);
    if (isOpaque) glEnable(GL_BLEND);
    drawn = index;
  };
  const uint32_t end = batch.FirstIndex + batch.IndexCount;
  for (uint32_t index = drawn; index < end;) {
    const PlainRun run = FindPlainRun(picture, index, end);
    if (run.Area >= LargeArea) {
      drawUpTo(index, true);
      // Opaque pixels can skip blending, but not under a mask, which lowers their alpha, nor when
      // they are to be added to what is behind.
      drawUpTo(run.End, false, run.IsOpaque && !batch.Mask && !batch.IsAdditive);
    }
    // An empty run would leave the index in place, so this steps over the triangle with a picture.
    index = std::max(run.End, index + 3);
  }
  drawUpTo(end, true);
}

void CanvasDrawer::Use(const CanvasBatch& batch, bool isTextured, const Matrix4& toClip) {
  const Rect& area = batch.MaskArea;
  // A mask area without a size is treated as no mask, since its size is a divisor below.
  const bool isMasked = batch.Mask && area.width > 0 && area.height > 0;
  const bool isClipped = batch.IsClipped && !m_ClipsPixels;
  const bool isStacked = dynamic_cast<const PictureStack*>(batch.Picture.Get()) != nullptr;
  // The sum of the flags is the index of the program: Textured with Clipped is 3. Stacked replaces
  // Textured, so the highest is 8 + 2 + 4 = 14, within the array of 16.
  const int features = (isStacked    ? Stacked
                        : isTextured ? Textured
                                     : 0) |
                       (isClipped ? Clipped : 0) | (isMasked ? Masked : 0);
  std::optional<Program>& program = m_Programs[std::size_t(features)];
  if (!program) program.emplace(features);
  program->Shader.Use();
  glUniformMatrix4fv(program->ToClip, 1, GL_FALSE, toClip.Data());
  if (isMasked) {
    BindTexture(1, batch.Mask.Get());
    glUniform4f(program->MaskArea, area.x, area.y, 1 / area.width, 1 / area.height);
  }
  if (isClipped) {
    const Vector2 max = batch.Clip.Max();
    glUniform4f(program->Clip, batch.Clip.x, batch.Clip.y, max.x, max.y);
  }
}

}  // namespace engine
