#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/CanvasDrawer.h"

namespace engine {

// Draws the interface over the screen, without the parts that an opaque picture hides. If the world
// does not change or is hidden, the unchanging parts at the back are kept as one picture, because
// copying it is cheaper than drawing them again.
class OverlayDrawer {
 public:
  explicit OverlayDrawer(CanvasDrawer& canvases) : m_Canvases(canvases) {}

  // Sets what is drawn in this frame, from back to front, and the size of the screen in pixels.
  void Take(const std::vector<const CanvasPicture*>& canvases, Vector2 screen);
  // The largest part of the screen in which the interface hides the world, in pixels.
  const Rect& Covered() const { return m_Covered; }
  // The other parts. They do not overlap.
  const std::vector<Rect>& Openings() const { return m_Openings; }

  // Draws into the current frame buffer. The argument identifies the background. None means that it
  // can change every frame.
  void Draw(std::optional<uint64_t> background);

 private:
  struct Part {
    const CanvasPicture* Canvas;
    const CanvasBatch* Batch;
  };
  void FindOpenings();
  void Copy(int from, int to) const;
  void TakeLooks(uint64_t background);
  uint64_t LookOf(const Part& part);
  std::size_t CountSteady();
  bool IsWorthKeeping(std::size_t count) const;
  void Keep(std::size_t count);
  void Forget();
  void Draw(std::size_t first, std::size_t end);

  CanvasDrawer& m_Canvases;
  std::vector<Part> m_Parts;
  Rect m_Covered;
  std::vector<Rect> m_Openings;
  Vector2 m_Screen;
  int m_Place = 0;  // the current frame buffer

  // Values that identify the background and each part. They change when the picture does.
  std::vector<uint64_t> m_Looks;
  std::vector<uint64_t> m_LastLooks;
  std::size_t m_Steady = SIZE_MAX;  // the number of parts that have been unchanged for some frames
  int m_Frames = 0;
  uint64_t m_Changes = 0;

  std::vector<uint64_t> m_KeptLooks;  // the values of the parts in m_Kept
  Shared<Texture> m_Kept;
  // Keeps them alive, so that no new texture gets the same address.
  std::vector<Shared<Texture>> m_KeptPictures;
};

}  // namespace engine
