#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Texture.h"

namespace engine {

class Camera;
struct CanvasPicture;

// Draws each frame and shows it in the window: first everything that cameras see, then the
// interface. Does nothing in a headless program.
class Graphics {
 public:
  Graphics();
  ~Graphics();
  static Graphics& Current();

  // High quality has smooth edges, lighting for each pixel, and post-processing.
  bool IsHighQuality = true;
  // While false, no frames are drawn and the last one stays visible. Tests use this to draw only
  // the frames that they check.
  bool IsDrawing = true;
  // Set it behind a loading screen. At least half of the time then belongs to frames that are not
  // drawn, and that the display does not hold up. So it does not matter how many frames the loading
  // takes.
  bool IsLoading = false;
  // If set, frames are drawn to a texture that can be read at any time. Otherwise they are drawn
  // directly to the window if possible, which is faster, and can only be read at the end of their
  // frame.
  bool KeepsFrames = true;
  // Whether the CPU does the drawing, because there is no graphics device.
  bool IsSoftware() const;

  // The look identifies the triangles, which are only uploaded when it has changed. 0: always.
  void AddCanvas(const CanvasPicture& picture, uint64_t look = 0);
  // Whether this frame is drawn.
  bool IsShowing() const { return m_IsShowing; }
  // Draws at once to the camera's target.
  void DrawCamera(const Camera& camera);

  // The last finished frame. None in a headless program.
  Shared<Texture> ReadFrame();
  // Copies what a camera has drawn to the pixels of its texture.
  void ReadTexture(Texture& texture);

 private:
  void Begin();
  void Draw();
  void DrawCameras();
  void SelectFrame();
  void DrawOverlays();
  void Show();

  struct Device;
  std::unique_ptr<Device> m_Device;              // none if headless
  std::vector<const CanvasPicture*> m_Canvases;  // back to front
  bool m_IsShowing = true;
  double m_PauseEnd = 0;  // when the next frame is drawn during loading
};

// Saves the last finished frame as a PNG file; false if there is none.
bool SaveFrame(const std::string& file);

}  // namespace engine
