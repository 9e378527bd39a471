#include "engine/ui/GraphicMesh.h"

#include "engine/text/GlyphAtlas.h"

namespace engine {

uint32_t ToBytes(const Color& color) {
  const auto byte = [](float part) { return uint32_t(Clamp01(part) * 255 + 0.5f); };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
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
  AddRect(place, {GlyphAtlas::White, {}}, color);
}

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

}  // namespace engine
