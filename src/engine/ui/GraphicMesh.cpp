/*
 * Collects the triangles of a graphic as vertices, indices and pieces, where a piece is a run of
 * indices with the same picture and blending. Use selects the piece for the triangles that follow,
 * so it has to come before them. Rectangles, bands and strokes are all reduced to AddVertex and
 * AddTriangle, which keeps the piece's index count in step with the indices.
 */
#include "engine/ui/GraphicMesh.h"

#include "engine/text/GlyphAtlas.h"

namespace engine {

uint32_t ToBytes(const Color& color) {
  return color.Packed();
}

void GraphicMesh::Clear() {
  m_Vertices.clear();
  m_Indices.clear();
  m_Pieces.clear();
}

void GraphicMesh::Use(const Shared<Texture>& picture, bool isAdditive) {
  if (!m_Pieces.empty()) {
    Piece& last = m_Pieces.back();
    if (last.Picture == picture && last.IsAdditive == isAdditive) return;
    // A piece that has no triangles yet is changed instead of leaving an empty one behind.
    if (last.IndexCount == 0) {
      last.Picture = picture;
      last.IsAdditive = isAdditive;
      return;
    }
  }
  m_Pieces.push_back({picture, uint32_t(m_Indices.size()), 0, isAdditive});
}

uint32_t GraphicMesh::AddVertex(Vector2 position, uint32_t color, Vector2 uv) {
  m_Vertices.push_back({position, uv, color});
  return uint32_t(m_Vertices.size() - 1);
}

uint32_t GraphicMesh::AddVertex(Vector2 position, uint32_t color) {
  return AddVertex(position, color, GlyphAtlas::White);
}

void GraphicMesh::AddTriangle(uint32_t a, uint32_t b, uint32_t c) {
  // Without a call of Use, the first triangle starts a plain piece, so there is always one to
  // count it.
  if (m_Pieces.empty()) UsePlainColors();
  m_Indices.insert(m_Indices.end(), {a, b, c});
  m_Pieces.back().IndexCount += 3;
}

void GraphicMesh::AddRect(const Rect& place, const Rect& uv, uint32_t color) {
  const Vector2 min = place.Min(), max = place.Max(), uvMin = uv.Min(), uvMax = uv.Max();
  const uint32_t first = AddVertex(min, color, uvMin);
  AddVertex({min.x, max.y}, color, {uvMin.x, uvMax.y});
  AddVertex(max, color, uvMax);
  AddVertex({max.x, min.y}, color, {uvMax.x, uvMin.y});
  AddTriangle(first, first + 1, first + 2);
  AddTriangle(first, first + 2, first + 3);
}

void GraphicMesh::AddRect(const Rect& place, uint32_t color) {
  // The uv area has no size, so all four corners read the same point of the atlas.
  AddRect(place, {GlyphAtlas::White, {}}, color);
}

// Inner and outer points alternate, so pair i starts at first + 2 * i. Four open pairs give three
// steps with two triangles each; a closed band adds a fourth step, which the remainder leads back
// to pair 0.
void GraphicMesh::AddBand(const Vector2* inner, const Vector2* outer, int count,
                          uint32_t innerColor, uint32_t outerColor, bool isClosed) {
  const uint32_t first = uint32_t(m_Vertices.size());
  for (int i = 0; i < count; ++i) {
    AddVertex(inner[i], innerColor);
    AddVertex(outer[i], outerColor);
  }
  const int steps = isClosed ? count : count - 1;
  for (int i = 0; i < steps; ++i) {
    const uint32_t a = first + uint32_t(i) * 2;
    const uint32_t b = first + uint32_t((i + 1) % count) * 2;
    AddTriangle(a, a + 1, b + 1);
    AddTriangle(a, b + 1, b);
  }
}

void GraphicMesh::AddStroke(std::span<const Vector2> points, float thickness, uint32_t color,
                            float pixel, bool isClosed) {
  const std::size_t count = points.size();
  if (count < 2) return;
  // The soft rim is one pixel wide and centred on the line's edge. Thickness 3 with pixel 1 gives
  // inner 1 and outer 2: solid for 2 units and fading over 1 on each side. A line thinner than a
  // pixel has no solid core.
  const float inner = std::max(thickness - pixel, 0.0f) / 2;
  const float outer = inner + pixel;
  // Same colour with the top byte, its opacity, set to zero.
  const uint32_t faded = color & 0xffffff;
  const uint32_t first = uint32_t(m_Vertices.size());
  for (std::size_t i = 0; i < count; ++i) {
    const bool hasBefore = isClosed || i > 0, hasAfter = isClosed || i + 1 < count;
    const Vector2 here = points[i];
    // An open end has no neighbour on one side. The zero vector then leaves the direction to the
    // other segment.
    const Vector2 in =
        hasBefore ? (here - points[(i + count - 1) % count]).Normalized() : Vector2();
    const Vector2 out = hasAfter ? (points[(i + 1) % count] - here).Normalized() : Vector2();
    const Vector2 along = (in + out).Normalized();
    // Corners are extended so that the line keeps its thickness, but only up to a limit.
    const float turn = hasBefore && hasAfter ? std::max(Dot(along, out), 0.4f) : 1;
    const Vector2 side = Vector2(-along.y, along.x) / turn;
    AddVertex(here - side * outer, faded);
    AddVertex(here - side * inner, color);
    AddVertex(here + side * inner, color);
    AddVertex(here + side * outer, faded);
  }
  const std::size_t steps = isClosed ? count : count - 1;
  for (std::size_t i = 0; i < steps; ++i) {
    const uint32_t a = first + uint32_t(i) * 4;
    const uint32_t b = first + uint32_t((i + 1) % count) * 4;
    // Four vertices per point form three strips: fading rim, solid core, fading rim.
    for (uint32_t band = 0; band < 3; ++band) {
      AddTriangle(a + band, a + band + 1, b + band + 1);
      AddTriangle(a + band, b + band + 1, b + band);
    }
  }
}

}  // namespace engine
