#include "engine/ui/Theme.h"

#include <array>
#include <cmath>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/GraphicMesh.h"

namespace engine {

REGISTER_RECORD(ShapeStyle);
REGISTER_CLASS(Theme, "Engine.Theme");

namespace {

constexpr int MaxSteps = 16;  // Segments in one rounded corner.

struct Outline {
  std::array<Vector2, (MaxSteps + 1) * 4> Points;
  int Count = 0;
};

// The corners of a rounded rectangle, all with as many points, so that two outlines make a band.
Outline RoundedOutline(const Rect& rect, float radius, int steps) {
  Outline outline;
  radius = std::max(radius, 0.0f);
  const Vector2 min = rect.Min(), max = rect.Max();
  const Vector2 centers[] = {{max.x - radius, max.y - radius},
                             {max.x - radius, min.y + radius},
                             {min.x + radius, min.y + radius},
                             {min.x + radius, max.y - radius}};
  for (int corner = 0; corner < 4; ++corner) {
    for (int step = 0; step <= steps; ++step) {
      const float angle = (float(corner) + float(step) / float(steps)) * Pi / 2;
      outline.Points[std::size_t(outline.Count++)] =
          centers[corner] + Vector2(std::sin(angle), std::cos(angle)) * radius;
    }
  }
  return outline;
}

Rect Grown(const Rect& rect, float by) {
  return {rect.x - by, rect.y - by, rect.width + by * 2, rect.height + by * 2};
}

// Filled, with an edge as soft as one pixel.
void FillRounded(GraphicMesh& mesh, const Rect& rect, float radius, const Color& top,
                 const Color& bottom, float pixel) {
  if (rect.width <= 0 || rect.height <= 0 || (top.a <= 0 && bottom.a <= 0)) return;
  radius = Clamp(radius, 0.0f, std::min(rect.width, rect.height) / 2);
  const int steps = Clamp(int(std::ceil(std::sqrt(radius / pixel))) + 1, 2, MaxSteps);
  const float half = std::min(pixel / 2, std::min(rect.width, rect.height) / 2);
  const Outline inner = RoundedOutline(Grown(rect, -half), radius - half, steps);
  const Outline outer = RoundedOutline(Grown(rect, half), radius + half, steps);
  const auto colorAt = [&](float y) {
    return Lerp(bottom, top, InverseLerp(rect.y, rect.y + rect.height, y));
  };
  const uint32_t center = mesh.AddVertex(rect.Center(), ToBytes(colorAt(rect.Center().y)));
  for (int i = 0; i < inner.Count; ++i) {
    const Color color = colorAt(inner.Points[std::size_t(i)].y);
    mesh.AddVertex(inner.Points[std::size_t(i)], ToBytes(color));
    mesh.AddVertex(outer.Points[std::size_t(i)], ToBytes(color.WithAlpha(0)));
  }
  for (int i = 0; i < inner.Count; ++i) {
    const uint32_t a = center + 1 + uint32_t(i) * 2;
    const uint32_t b = center + 1 + uint32_t((i + 1) % inner.Count) * 2;
    mesh.AddTriangle(center, a, b);
    mesh.AddTriangle(a, a + 1, b + 1);
    mesh.AddTriangle(a, b + 1, b);
  }
}

// Fades out all around.
void DrawShadow(GraphicMesh& mesh, const Rect& rect, float radius, float size, const Color& color) {
  constexpr int Steps = 6;
  const Rect core = Grown(rect, -size / 2);
  const Outline inner = RoundedOutline(core, std::max(radius - size / 2, 1.0f), Steps);
  const Outline middle = RoundedOutline(Grown(core, size / 2), radius, Steps);
  const Outline outer = RoundedOutline(Grown(core, size * 1.5f), radius + size, Steps);
  const uint32_t full = ToBytes(color);
  const uint32_t faint = ToBytes(color.WithAlpha(color.a * 0.45f));
  const uint32_t center = mesh.AddVertex(rect.Center(), full);
  for (int i = 0; i < inner.Count; ++i) mesh.AddVertex(inner.Points[std::size_t(i)], full);
  for (int i = 0; i < inner.Count; ++i) {
    mesh.AddTriangle(center, center + 1 + uint32_t(i),
                     center + 1 + uint32_t((i + 1) % inner.Count));
  }
  mesh.AddBand(inner.Points.data(), middle.Points.data(), inner.Count, full, faint, true);
  mesh.AddBand(middle.Points.data(), outer.Points.data(), inner.Count, faint,
               ToBytes(color.WithAlpha(0)), true);
}

}  // namespace

void ShapeStyle::Draw(GraphicMesh& mesh, const Rect& rect, const Color& tint,
                      float pixelsPerUnit) const {
  const float pixel = 1 / pixelsPerUnit;
  const float radius = Clamp(Radius, 0.0f, std::min(rect.width, rect.height) / 2);
  mesh.UsePlainColors();
  if (ShadowSize > 0 && Shadow.a > 0) {
    const Rect below{rect.x, rect.y - ShadowDrop, rect.width, rect.height};
    DrawShadow(mesh, below, radius, ShadowSize, Shadow.WithAlpha(Shadow.a * tint.a));
  }
  Rect body = rect;
  if (LipHeight > 0) {
    FillRounded(mesh, rect, radius, Lip * tint, Lip * tint, pixel);
    body = {rect.x, rect.y + LipHeight, rect.width, rect.height - LipHeight};
  }
  if (EdgeWidth > 0) {
    FillRounded(mesh, body, radius, Edge * tint, Edge * tint, pixel);
    body = Grown(body, -EdgeWidth);
  }
  FillRounded(mesh, body, radius - EdgeWidth, Top * tint, Bottom * tint, pixel);
}

Theme& Theme::Current() {
  struct Chosen {
    Shared<Theme> Value;
    Chosen() {
      // The battle server's package has none, and does without.
      if (Assets::Current().Exists("Ui/Theme")) Value = Assets::Current().Load<Theme>("Ui/Theme");
      if (!Value) Value = New<Theme>();
      if (!Value->Font) Value->Font = New<engine::Font>();
    }
  };
  return *Local<Chosen>().Value;
}

const ShapeStyle& Theme::Shape(std::string_view name) {
  static const ShapeStyle plain;
  if (!Shapes) return plain;
  const Shared<ShapeStyle>* found = Shapes.Find(std::string(name));
  return found != nullptr && *found ? **found : plain;
}

}  // namespace engine
