#pragma once

#include <memory>

#include "engine/math/Rect.h"

namespace engine {

// The application's window. It passes the player's input on and provides the surface for drawing.
// In a headless program it only has a size.
class Window {
 public:
  Window();
  ~Window();
  static Window& Current();

  // Sizes are in pixels, like pointer positions and screenshots.
  int Width() const { return m_Width; }
  int Height() const { return m_Height; }
  Vector2 Size() const { return {float(m_Width), float(m_Height)}; }
  void SetSize(int width, int height);

  // Whether nobody can see it, for example because it is minimised.
  bool IsHidden() const;

  // How many pixels a millimetre of the display has. Distances that a finger feels are in
  // millimetres.
  float PixelsPerMillimetre() const;
  // The density of displays that do not tell theirs. Tests change it.
  static inline float UsualDotsPerInch = 96;
  // How many refreshes of the display each frame lasts: 1 or 2. With 0, frames do not wait for the
  // display.
  void SetVerticalSync(int count);
  // After how many seconds without a touch the screen may turn off. -1: never. -2: as set on the
  // device.
  void SetSleepTimeout(int seconds);

  // Tells the system whether the player is typing, and in which part of the window. Phones then
  // show their keyboard and keep that part visible.
  void SetTyping(bool isTyping, const Rect& place = {});

  // For the renderer: selects this window's drawing context. False in a headless program.
  bool BeginDrawing();
  // Shows what was drawn.
  void Present();

 private:
  void Open();
  void ReadSize();
  void HandleEvents();

  struct Surface;
  std::unique_ptr<Surface> m_Surface;  // none if headless
  int m_Width = 0;
  int m_Height = 0;
  int m_VerticalSync = 1;
};

}  // namespace engine
