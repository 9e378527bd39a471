/*
 * Sorts canvas triangles into batches that share their drawing state, while what overlaps keeps
 * its order. A grid over the canvas remembers the latest batch in each cell. Add searches for a
 * matching batch from the highest index under the new area on, and then enters the chosen batch in
 * those cells. Begin must come before the first Add and again after MoveTo, which empties the
 * batches but leaves their count.
 */
#include "engine/ui/BatchCollector.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/PictureStack.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

bool IsSameKind(const CanvasBatch& batch, const CanvasBatch& kind) {
  // Plain shapes use the white area on a page of letters.
  const bool isShared = kind.Picture ? batch.Picture == kind.Picture
                                     : GlyphAtlas::Current().IsPage(batch.Picture.Get());
  // The clip and mask areas are compared only where clipping or masking is on.
  return isShared && batch.IsAdditive == kind.IsAdditive && batch.IsClipped == kind.IsClipped &&
         (!kind.IsClipped || batch.Clip == kind.Clip) && batch.Mask == kind.Mask &&
         (!kind.Mask || batch.MaskArea == kind.MaskArea);
}

Rect BoundsOf(std::span<const CanvasVertex> vertices) {
  Vector2 low = vertices.front().Position, high = low;
  for (const CanvasVertex& vertex : vertices) {
    low = {std::min(low.x, vertex.Position.x), std::min(low.y, vertex.Position.y)};
    high = {std::max(high.x, vertex.Position.x), std::max(high.y, vertex.Position.y)};
  }
  return {low, high - low};
}

bool IsFinite(const CanvasVertex& vertex) {
  return std::isfinite(vertex.Position.x) && std::isfinite(vertex.Position.y);
}

bool Contains(const Rect& outer, const Rect& inner) {
  return inner.x >= outer.x && inner.y >= outer.y && inner.Max().x <= outer.Max().x &&
         inner.Max().y <= outer.Max().y;
}

}  // namespace

void BatchCollector::Begin(Vector2 canvasSize) {
  m_Size = {std::max(canvasSize.x, 1.0F), std::max(canvasSize.y, 1.0F)};
  m_Count = 0;
  // 0 stands for an empty cell as well as for the first batch; in both cases the search may start
  // at 0.
  m_Latest.fill(0);
}

void BatchCollector::Add(CanvasBatch kind, std::span<const CanvasVertex> vertices,
                         std::span<const uint32_t> corners) {
  if (corners.empty()) return;
  const auto [low, high] = std::ranges::minmax(corners);
  // The caller may pass the vertices of a whole mesh; only the range that the corners use is
  // measured and copied.
  vertices = vertices.subspan(low, high - low + 1);
  // One NaN or infinite position drops the whole piece, since no cells could be found for it.
  if (!std::ranges::all_of(vertices, IsFinite)) return;
  Rect area = BoundsOf(vertices);
  if (kind.IsClipped) {
    const Rect seen = Intersect(area, kind.Clip);
    if (seen.width <= 0 || seen.height <= 0) return;
    // What lies wholly inside its clip needs none, and so can join unclipped batches.
    kind.IsClipped = !Contains(kind.Clip, area);
    area = seen;
  }
  const auto cell = [](float place, float size, int count) {
    // The origin is in the centre of the canvas: at a width of 1280, x = 0 falls in column 64 of
    // 128. Places outside go to the cells at the edge.
    return int(Clamp((place / size + 0.5F) * float(count), 0.0F, float(count - 1)));
  };
  const int left = cell(area.x, m_Size.x, Columns), right = cell(area.Max().x, m_Size.x, Columns);
  const int bottom = cell(area.y, m_Size.y, Rows), top = cell(area.Max().y, m_Size.y, Rows);
  const auto forEachCell = [&](auto use) {
    for (int row = bottom; row <= top; ++row) {
      for (int column = left; column <= right; ++column) use(m_Latest[row * Columns + column]);
    }
  };
  const PictureStack::Place* place = PictureStack::PlaceOf(kind.Picture);
  // Pictures of one stack become the same kind and can share a batch; the shift of u below leads
  // to the right one.
  if (place != nullptr) kind.Picture = place->Stack;
  uint16_t latest = 0;
  forEachCell([&](uint16_t batch) { latest = std::max(latest, batch); });
  Batch& batch = BatchFor(kind, latest);
  forEachCell([&, index = uint16_t(&batch - m_Batches.data())](uint16_t& cell) { cell = index; });

  // This unsigned value may wrap: with an empty batch and low = 10, adding it to corner 10 gives
  // 0.
  const uint32_t moved = uint32_t(batch.Vertices.size()) - low;
  batch.Vertices.insert(batch.Vertices.end(), vertices.begin(), vertices.end());
  if (place != nullptr) {
    for (CanvasVertex& vertex : std::span(batch.Vertices).last(vertices.size()))
      vertex.Uv.x += place->Shift();
  }
  for (const uint32_t corner : corners) batch.Corners.push_back(corner + moved);
}

// Returns the earliest batch of this kind from the first one on, or else a new one. What is drawn
// early leaves the most choice to what lies on it.
BatchCollector::Batch& BatchCollector::BatchFor(const CanvasBatch& kind, std::size_t first) {
  for (std::size_t i = first; i < m_Count; ++i) {
    if (IsSameKind(m_Batches[i].Kind, kind)) return m_Batches[i];
  }
  if (m_Count == m_Batches.size()) m_Batches.emplace_back();
  Batch& batch = m_Batches[m_Count++];
  batch.Kind = kind;
  // With a page of letters as its picture, the batch can later take letters of that page too.
  if (!kind.Picture) batch.Kind.Picture = GlyphAtlas::Current().FirstPage();
  return batch;
}

void BatchCollector::MoveTo(CanvasPicture& picture) {
  picture.Clear();
  for (std::size_t i = 0; i < m_Count; ++i) {
    auto& [kind, vertices, corners] = m_Batches[i];
    const uint32_t first = uint32_t(picture.Vertices.size());
    kind.FirstIndex = uint32_t(picture.Indices.size());
    kind.IndexCount = uint32_t(corners.size());
    // Lets go of the picture and mask, while the vectors cleared below keep their memory for the
    // next use.
    picture.Batches.push_back(std::exchange(kind, {}));
    picture.Vertices.insert(picture.Vertices.end(), vertices.begin(), vertices.end());
    for (const uint32_t corner : corners) picture.Indices.push_back(first + corner);
    vertices.clear();
    corners.clear();
  }
}

}  // namespace engine
