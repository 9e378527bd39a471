#pragma once

#include <span>

#include "engine/graphics/CanvasPicture.h"
#include "engine/math/Color.h"

namespace engine {

uint32_t ToBytes(const Color& color);

// The triangles of one element, in its own units and relative to its pivot.
class GraphicMesh {
 public:
  struct Piece {
    Shared<Texture> Picture;  // none: plain colours
    uint32_t FirstIndex = 0;
    uint32_t IndexCount = 0;
    bool IsAdditive = false;
  };

  void Clear();
  // Applies to everything that is added after this call.
  void Use(const Shared<Texture>& picture, bool isAdditive = false);
  void UsePlainColors() { Use(nullptr); }

  uint32_t AddVertex(Vector2 position, uint32_t color, Vector2 uv);
  // For plain colours.
  uint32_t AddVertex(Vector2 position, uint32_t color);
  void AddTriangle(uint32_t a, uint32_t b, uint32_t c);
  void AddRect(const Rect& place, const Rect& uv, uint32_t color);
  void AddRect(const Rect& place, uint32_t color);
  // Adds a band between two rows of points, each row with its own colour. Used for soft edges. If
  // isClosed is set, the end is joined with the start.
  void AddBand(const Vector2* inner, const Vector2* outer, int count, uint32_t innerColor,
               uint32_t outerColor, bool isClosed);

  // Adds a line through the points, whose edges are one pixel soft. If isClosed is set, the end is
  // joined with the start.
  void AddStroke(std::span<const Vector2> points, float thickness, uint32_t color, float pixel,
                 bool isClosed);

  const std::vector<CanvasVertex>& Vertices() const { return m_Vertices; }
  const std::vector<uint32_t>& Indices() const { return m_Indices; }
  const std::vector<Piece>& Pieces() const { return m_Pieces; }
  // Set for letters, which are only sharp if this point is on a whole pixel.
  bool StaysOnPixels = false;
  Vector2 PixelOrigin;

 private:
  std::vector<CanvasVertex> m_Vertices;
  std::vector<uint32_t> m_Indices;
  std::vector<Piece> m_Pieces;
};

}  // namespace engine
