/*
 * Builds the meshes of themed shapes and finds the current theme. ShapeStyle::Draw derives nested
 * rounded rectangles from one rectangle and paints them from back to front: shadow, lip, edge and
 * face. The helpers turn each into outlines with equal numbers of points, which are joined into
 * bands or fans with soft borders. Parts that an opaque face covers are left out.
 */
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

// Also sets the size of the array in Outline, so no caller may ask for more steps.
constexpr int MaxSteps = 16;  // Segments in one rounded corner.

// The points of a closed line, of which the first Count are valid. With 5 steps per corner there
// are 24, since both ends of each arc are included.
struct Outline {
  std::array<Vector2, (MaxSteps + 1) * 4> Points;
  int Count = 0;
};

// The corners of a rounded rectangle. All have the same number of points, so that two outlines can
// be joined into a band.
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
      // The angle is measured from straight up and grows clockwise. Each corner covers a quarter
      // turn, in the same order as the centres above.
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

// A rectangle with rounded corners.
struct Rounded {
  // Must be declared before Radius: members are initialised in this order, and the limit for the
  // radius calls LeastSide, which reads Area.
  Rect Area;
  float Radius = 0;

  // Limits the radius to half of the shorter side, so that arcs cannot overlap. In an area of 100
  // by 40, a radius of 30 becomes 20.
  Rounded(const Rect& area, float radius)
      : Area(area), Radius(Clamp(radius, 0.0f, std::max(LeastSide() / 2, 0.0f))) {}
  float LeastSide() const { return std::min(Area.width, Area.height); }
  bool IsEmpty() const { return LeastSide() <= 0; }
  // Area and radius shrink by the same amount, which keeps the distance between both borders even
  // around the corners. If too much is taken away, the result is empty.
  Rounded Shrunk(float by) const { return {Grown(Area, -by), Radius - by}; }
  Outline Corners(int steps) const { return RoundedOutline(Area, Radius, steps); }
};

// The edge of a shape. It is one pixel soft, which avoids jagged lines.
struct SoftEdge {
  Outline Inner;
  Outline Outer;
  int Steps;

  // The gap between an arc and its segments grows with the radius and falls with the square of
  // their number, hence the root. A radius of 16 pixels gets 5 steps, a radius of 0 gets 2.
  SoftEdge(const Rounded& shape, float pixel)
      : Steps(Clamp(int(std::ceil(std::sqrt(shape.Radius / pixel))) + 1, 2, MaxSteps)) {
    // Half of the soft pixel lies inside the border and half outside. For shapes thinner than a
    // pixel it is narrower, otherwise the inner outline would turn inside out.
    const float half = std::min(pixel, shape.LeastSide()) / 2;
    Inner = RoundedOutline(Grown(shape.Area, -half), shape.Radius - half, Steps);
    Outer = RoundedOutline(Grown(shape.Area, half), shape.Radius + half, Steps);
  }
};

// Adds a fan from the centre to the inner outline and a ring that fades to the outer one. Each
// point takes its colour from its height, which gives the gradient from top to bottom.
void FillRounded(GraphicMesh& mesh, const Rounded& shape, const Color& top, const Color& bottom,
                 float pixel) {
  if (shape.IsEmpty() || (top.a <= 0 && bottom.a <= 0)) return;
  const auto& [inner, outer, steps] = SoftEdge(shape, pixel);
  const Rect& rect = shape.Area;
  const auto colorAt = [&](float y) {
    return Lerp(bottom, top, InverseLerp(rect.y, rect.y + rect.height, y));
  };
  const uint32_t center = mesh.AddVertex(rect.Center(), ToBytes(colorAt(rect.Center().y)));
  for (int i = 0; i < inner.Count; ++i) {
    const Color color = colorAt(inner.Points[std::size_t(i)].y);
    mesh.AddVertex(inner.Points[std::size_t(i)], ToBytes(color));
    mesh.AddVertex(outer.Points[std::size_t(i)], ToBytes(color.WithAlpha(0)));
  }
  // Vertices follow the centre in pairs, inner then outer, so inner point i is at center + 1 + 2 *
  // i and its outer partner one later. The remainder leads the last point back to the first.
  const auto point = [&](int i) { return center + 1 + uint32_t(i % inner.Count) * 2; };
  for (int i = 0; i < inner.Count; ++i) mesh.AddTriangle(center, point(i), point(i + 1));
  for (int i = 0; i < inner.Count; ++i) {
    const uint32_t a = point(i), b = point(i + 1);
    mesh.AddTriangle(a, a + 1, b + 1);
    mesh.AddTriangle(a, b + 1, b);
  }
}

// Fills the shape except for the part that another shape hides.
void FillAround(GraphicMesh& mesh, const Rounded& hidden, const Rounded& shape, const Color& color,
                float pixel) {
  if (hidden.IsEmpty()) return FillRounded(mesh, shape, color, color, pixel);
  const auto& [inner, outer, steps] = SoftEdge(shape, pixel);
  const uint32_t full = ToBytes(color);
  // Takes the step count of the soft edge, because a band joins points with the same index.
  const Outline hole = hidden.Corners(steps);
  mesh.AddBand(hole.Points.data(), inner.Points.data(), inner.Count, full, full, true);
  mesh.AddBand(inner.Points.data(), outer.Points.data(), inner.Count, full,
               ToBytes(color.WithAlpha(0)), true);
}

// The shadow fades out on all sides.
void DrawShadow(GraphicMesh& mesh, const Rounded& hidden, const Rounded& shape, float size,
                const Color& color) {
  constexpr int Steps = 6;
  // The shadow is full up to this core, has 45% of its opacity at the border of the shape and ends
  // one size outside. With a size of 20 the core lies 10 inside the border and the outer outline
  // 20 beyond it.
  const Rect core = Grown(shape.Area, -size / 2);
  const float radius = shape.Radius;
  const Outline inner = RoundedOutline(core, std::max(radius - size / 2, 1.0f), Steps);
  const Outline middle = RoundedOutline(Grown(core, size / 2), radius, Steps);
  const Outline outer = RoundedOutline(Grown(core, size * 1.5f), radius + size, Steps);
  const uint32_t full = ToBytes(color);
  const uint32_t faint = ToBytes(color.WithAlpha(color.a * 0.45f));
  // The hidden area may reach beyond the core, as the shadow is shifted down, so only their common
  // part is cut out. If that is too small for the full radius, the constructor reduces the radius
  // and the core is filled completely instead.
  const Rounded hole(Intersect(hidden.Area, core), radius);
  if (!hole.IsEmpty() && hole.Radius == radius) {
    mesh.AddBand(hole.Corners(Steps).Points.data(), inner.Points.data(), inner.Count, full, full,
                 true);
  } else {
    const uint32_t center = mesh.AddVertex(shape.Area.Center(), full);
    for (int i = 0; i < inner.Count; ++i) mesh.AddVertex(inner.Points[std::size_t(i)], full);
    for (int i = 0; i < inner.Count; ++i) {
      mesh.AddTriangle(center, center + 1 + uint32_t(i),
                       center + 1 + uint32_t((i + 1) % inner.Count));
    }
  }
  mesh.AddBand(inner.Points.data(), middle.Points.data(), inner.Count, full, faint, true);
  mesh.AddBand(middle.Points.data(), outer.Points.data(), inner.Count, faint,
               ToBytes(color.WithAlpha(0)), true);
}

}  // namespace

void ShapeStyle::Draw(GraphicMesh& mesh, const Rect& rect, const Color& tint,
                      float pixelsPerUnit) const {
  const float pixel = 1 / pixelsPerUnit;
  const Rounded whole(rect, Radius);
  // The body leaves the lip free at the bottom. With a height of 50, a lip of 6 and an edge of 2,
  // the body is 44 high and the face 40.
  const Rounded body({rect.x, rect.y + LipHeight, rect.width, rect.height - LipHeight},
                     whole.Radius);
  const Rounded face = body.Shrunk(EdgeWidth);
  // Both ends of the gradient must be opaque after tinting. Otherwise the layers behind show
  // through the face and have to be drawn whole.
  const bool isOpaque = std::min(Top.a, Bottom.a) * tint.a >= 1;
  // The soft edge is slightly transparent, so the hidden area is a little smaller.
  const Rounded hidden = isOpaque ? face.Shrunk(pixel * 1.5f) : Rounded({}, 0);
  mesh.UsePlainColors();
  if (ShadowSize > 0 && Shadow.a > 0) {
    const Rounded below({rect.x, rect.y - ShadowDrop, rect.width, rect.height}, whole.Radius);
    DrawShadow(mesh, hidden, below, ShadowSize, Shadow.WithAlpha(Shadow.a * tint.a));
  }
  if (LipHeight > 0) FillAround(mesh, hidden, whole, Lip * tint, pixel);
  if (EdgeWidth > 0) FillAround(mesh, hidden, body, Edge * tint, pixel);
  FillRounded(mesh, face, Top * tint, Bottom * tint, pixel);
}

// Falls back to a new default theme if the asset does not exist or does not load, and adds a font
// if the theme has none. Callers can therefore use the theme and its font without a check for
// null.
Theme& Theme::Current() {
  struct Chosen {
    Shared<Theme> Value;
    Chosen() {
      // The battle server's package has no theme and needs none.
      if (Assets::Current().Exists("Ui/Theme")) Value = Assets::Current().Load<Theme>("Ui/Theme");
      if (!Value) Value = New<Theme>();
      if (!Value->Font) Value->Font = New<engine::Font>();
    }
  };
  return *Local<Chosen>().Value;
}

const ShapeStyle& Theme::Shape(std::string_view name) {
  // Stands in for unknown names and empty entries. It is static because the function returns a
  // reference.
  static const ShapeStyle plain;
  if (!Shapes) return plain;
  const Shared<ShapeStyle>* found = Shapes.Find(std::string(name));
  return found != nullptr && *found ? **found : plain;
}

}  // namespace engine
