#pragma once

#include <vector>

#include "engine/graphics/Renderer.h"

namespace engine {

// Draws the path along which its object has moved in the last moments.
class TrailRenderer : public Renderer {
 public:
  float Lifetime = 0.5f;  // seconds until a piece has faded out
  float StartWidth = 0.2f;
  float EndWidth = 0;
  Color StartColor = Color::White;
  Color EndColor{1, 1, 1, 0};
  float PieceLength = 0.1f;  // metres

  void Clear() { m_Pieces.clear(); }

  Bounds WorldBounds() const override;
  void Draw(DrawList& list) const override;
  void OnLateUpdate() override;
  void OnDisable() override;

  FIELDS(BASE(Renderer), Lifetime, StartWidth, EndWidth, StartColor, EndColor, PieceLength)
  OPERATIONS(&TrailRenderer::Clear)

 private:
  struct Piece {
    Vector3 Position;
    double Time;
  };
  std::vector<Piece> m_Pieces;  // the oldest first
};

}  // namespace engine
