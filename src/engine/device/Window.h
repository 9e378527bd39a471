#pragma once

#include <memory>

#include "engine/math/Rect.h"
#include "engine/reflect/Enum.h"

namespace engine {

ENUM(ScreenOrientation, uint8_t, Unknown, Portrait, PortraitUpsideDown, LandscapeLeft,
     LandscapeRight);

// The application's one window, open from its start: hands on what the player does and gives the
// renderer a surface. Headless it only keeps its size.
class Window {
 public:
  Window();
  ~Window();
  static Window& Current();

  // In pixels, as drawing, pointer positions and pictures of the frame count them.
  int Width() const { return m_Width; }
  int Height() const { return m_Height; }
  Vector2 Size() const { return {float(m_Width), float(m_Height)}; }
  void SetSize(int width, int height);

  float DotsPerInch() const;
  ScreenOrientation Orientation() const;
  // How many pictures of the display each frame lasts: 1, 2, or 0 to draw without waiting.
  void SetVerticalSync(int count);
  int VerticalSync() const { return m_VerticalSync; }
  // Seconds without a touch until the screen may go dark; -1: never, -2: as the device is set.
  void SetSleepTimeout(int seconds);

  // Whether somebody is writing, and in which part of the window: phones show their keyboard and
  // keep that part free.
  void SetTyping(bool isTyping, const Rect& place = {});

  // For the renderer: makes this window's drawing context the current one; false headless.
  bool BeginDrawing();
  // Shows what was drawn.
  void Present();

 private:
  void Open();
  void ReadSize();
  void HandleEvents();

  struct Surface;
  std::unique_ptr<Surface> m_Surface;  // none: headless
  int m_Width = 0;
  int m_Height = 0;
  int m_VerticalSync = 1;
};

}  // namespace engine
