/*
 * Looks for a rectangle in a batch through which nothing behind can be seen. FindOpaqueArea
 * divides the triangles into fans, rebuilds the outline of each from its opaque triangles, and
 * LargestWithin tries rectangles in it. Larger ones may be missed, as only a few are tried and
 * fans are not combined.
 */
#include "engine/graphics/OpaqueArea.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/graphics/TextureOnDevice.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

constexpr float LeastShare = 0.1f;  // share of the canvas

using Outline = std::vector<Vector2>;

float Size(const Rect& rect) {
  return rect.width * rect.height;
}

Rect Bounds(const Outline& outline) {
  Vector2 low = outline.front(), high = low;
  for (const Vector2 point : outline) {
    low = {std::min(low.x, point.x), std::min(low.y, point.y)};
    high = {std::max(high.x, point.x), std::max(high.y, point.y)};
  }
  return {low, high - low};
}

// The outline is clockwise, so the area must be on the right of each edge.
bool IsWithin(const Rect& area, const Outline& outline) {
  constexpr float tolerance = 0.01f;
  const Vector2 low = area.Min(), high = area.Max();
  // Starting at the last point includes the edge that closes the outline.
  Vector2 start = outline.back();
  for (const Vector2 end : outline) {
    const Vector2 edge = end - start;
    for (const Vector2 corner : {low, high, Vector2(low.x, high.y), Vector2(high.x, low.y)}) {
      const Vector2 away = corner - start;
      // The left side is the distance from the edge times the edge's length, so the tolerance is
      // multiplied by the length too.
      if (edge.x * away.y - edge.y * away.x > tolerance * edge.Length()) return false;
    }
    start = end;
  }
  return true;
}

// Only tries rectangles around the middle that touch a corner of the outline.
Rect LargestWithin(const Outline& outline) {
  const Vector2 center = Bounds(outline).Center();
  Rect largest;
  for (const Vector2 point : outline) {
    // In a box of 100 by 50 whose corners are cut by 10, the point 40, 25 from the middle gives 80
    // by 50, and 50, 15 gives 100 by 30. The first is larger.
    const Vector2 half{std::fabs(point.x - center.x), std::fabs(point.y - center.y)};
    const Rect area{center - half, half * 2};
    if (Size(area) > Size(largest) && IsWithin(area, outline)) largest = area;
  }
  return largest;
}

}  // namespace

Rect FindOpaqueArea(const CanvasPicture& canvas, const CanvasBatch& batch) {
  if (batch.IsAdditive || batch.IsClipped || batch.Mask || batch.IndexCount == 0) return {};
  const bool hasOpaquePicture = batch.Picture && IsOpaque(*batch.Picture);
  const uint32_t* corners = &canvas.Indices[batch.FirstIndex];
  const uint32_t* end = corners + batch.IndexCount;
  const auto isOpaque = [&](uint32_t corner) {
    const CanvasVertex& vertex = canvas.Vertices[corner];
    return vertex.Color >> 24 == 0xff && (hasOpaquePicture || vertex.Uv == GlyphAtlas::White);
  };
  struct Scratch {
    Outline Points;
  };
  Outline& outline = Local<Scratch>().Points;
  Rect largest;
  while (corners < end) {
    // A shape is a fan: its triangles share one corner, and each begins where the previous one
    // ended.
    const uint32_t* first = corners;
    outline.clear();
    while (corners < end && corners[0] == first[0] &&
           (corners == first || corners[1] == corners[-1]) &&
           std::all_of(corners, corners + 3, isOpaque)) {
      outline.push_back(canvas.Vertices[corners[1]].Position);
      corners += 3;
    }
    // The triangle is not opaque. It must be skipped, or the loop would not advance.
    if (corners == first) {
      corners += 3;
      continue;
    }
    // The triangles 0 1 2 and 0 2 3 have added only 1 and 2, so 3 and 0 are still missing. If the
    // fan ends where it began, its shared corner lies inside and is left out.
    if (corners[-1] != first[1]) {
      outline.push_back(canvas.Vertices[corners[-1]].Position);
      outline.push_back(canvas.Vertices[first[0]].Position);
    }
    const float least = std::max(Size(largest), LeastShare * canvas.Size.x * canvas.Size.y);
    // No rectangle within the outline can be larger than its bounds, so the slower search is
    // spared.
    if (Size(Bounds(outline)) < least) continue;
    const Rect area = LargestWithin(outline);
    if (Size(area) > Size(largest)) largest = area;
  }
  return largest;
}

}  // namespace engine
