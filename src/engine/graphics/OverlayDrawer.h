#pragma once

#include <optional>
#include <vector>

#include "engine/graphics/CanvasDrawer.h"

namespace engine {

// Draws what the interface lays over the screen, but nothing that an opaque picture hides. Where
// the world stands still or is hidden, it keeps a picture of all that lies hindmost and stays the
// same: a copy is cheaper than drawing it again.
class OverlayDrawer {
 public:
  explicit OverlayDrawer(CanvasDrawer& canvases) : m_Canvases(canvases) {}

  // What is to be drawn in this frame, back to front, over a screen of so many pixels.
  void Take(const std::vector<const CanvasPicture*>& canvases, Vector2 screen);
  // The parts of the screen where the world can be seen, in pixels. They do not overlap.
  const std::vector<Rect>& Openings() const { return m_Openings; }

  // Into the selected place, over a background with that look; without one it may be different in
  // each frame.
  void Draw(std::optional<uint64_t> background);

 private:
  struct Part {
    const CanvasPicture* Canvas;
    const CanvasBatch* Batch;
  };
  void FindOpenings(const Rect& hidden);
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
  std::vector<Rect> m_Openings;
  Vector2 m_Screen;
  int m_Place = 0;  // the frame buffer

  // The looks of the background and of the parts.
  std::vector<uint64_t> m_Looks;
  std::vector<uint64_t> m_LastLooks;
  std::size_t m_Steady = SIZE_MAX;  // parts that have kept their looks for some frames
  int m_Frames = 0;
  uint64_t m_Changes = 0;

  std::vector<uint64_t> m_KeptLooks;  // of what m_Kept shows
  Shared<Texture> m_Kept;
  std::vector<Shared<Texture>> m_KeptPictures;  // so that no other one takes their address
};

}  // namespace engine
