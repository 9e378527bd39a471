#pragma once

#include <span>

#include "engine/graphics/CanvasPicture.h"
#include "engine/math/Color.h"

namespace engine {

uint32_t ToBytes(const Color& color);

// What one element looks like: triangles in its own units, seen from its pivot.
class GraphicMesh {
 public:
  struct Piece {
    Shared<Texture> Picture;  // none: plain colours
    uint32_t FirstIndex = 0;
    uint32_t IndexCount = 0;
    bool IsAdditive = false;
  };

  void Clear();
  // For what is added from here on.
  void Use(const Shared<Texture>& picture, bool isAdditive = false);
  void UsePlainColors() { Use(nullptr); }

  uint32_t AddVertex(Vector2 position, uint32_t color, Vector2 uv);
  // With plain colours.
  uint32_t AddVertex(Vector2 position, uint32_t color);
  void AddTriangle(uint32_t a, uint32_t b, uint32_t c);
  void AddRect(const Rect& place, const Rect& uv, uint32_t color);
  void AddRect(const Rect& place, uint32_t color);
  // A band between two rows of as many points, each with its own colour: for soft edges. Closed, it
  // ends where it began.
  void AddBand(const Vector2* inner, const Vector2* outer, int count, uint32_t innerColor,
               uint32_t outerColor, bool isClosed);

  // A line through the points, with edges as soft as a pixel. Closed, it ends where it began.
  void AddStroke(std::span<const Vector2> points, float thickness, uint32_t color, float pixel,
                 bool isClosed);

  const std::vector<CanvasVertex>& Vertices() const { return m_Vertices; }
  const std::vector<uint32_t>& Indices() const { return m_Indices; }
  const std::vector<Piece>& Pieces() const { return m_Pieces; }
  // Letters are only sharp when this point of theirs stands on a whole pixel.
  bool StaysOnPixels = false;
  Vector2 PixelOrigin;

 private:
  std::vector<CanvasVertex> m_Vertices;
  std::vector<uint32_t> m_Indices;
  std::vector<Piece> m_Pieces;
};

}  // namespace engine
