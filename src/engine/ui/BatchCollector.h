#pragma once

#include <array>
#include <span>

#include "engine/graphics/CanvasPicture.h"

namespace engine {

// Takes the triangles of a canvas from back to front and arranges them for few draw calls: they
// join the first batch of their kind that comes after everything behind them.
class BatchCollector {
 public:
  void Begin(Vector2 canvasSize);
  // The kind is a batch without triangles.
  void Add(CanvasBatch kind, std::span<const CanvasVertex> vertices,
           std::span<const uint32_t> corners);
  void MoveTo(CanvasPicture& picture);

 private:
  struct Batch {
    CanvasBatch Kind;
    std::vector<CanvasVertex> Vertices;
    std::vector<uint32_t> Corners;
  };
  static constexpr int Columns = 128, Rows = 72;

  Batch& BatchFor(const CanvasBatch& kind, std::size_t first);

  std::vector<Batch> m_Batches;  // those after m_Count only keep their memory
  std::size_t m_Count = 0;
  Vector2 m_Size;
  // The latest batch with triangles in each cell of the canvas.
  std::array<uint16_t, std::size_t(Columns) * Rows> m_Latest;
};

}  // namespace engine
