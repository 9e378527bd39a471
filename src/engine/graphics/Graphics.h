#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Texture.h"

namespace engine {

class Camera;
struct CanvasPicture;

// Draws each frame, what the cameras see first and then the interface, and shows it in the window.
// Headless it does nothing.
class Graphics {
 public:
  Graphics();
  ~Graphics();
  static Graphics& Current();

  // High quality smooths edges, shades each pixel and post-processes.
  bool IsHighQuality = true;
  // While false, frames are not drawn and the last one stays. Tests draw only what they look at.
  bool IsDrawing = true;
  // While true, frames are drawn into a picture that can be read at any time. While false they go
  // straight to the window where they can, which saves a copy, and can be read only at the end of
  // their frame.
  bool KeepsFrames = true;
  // Whether the processor has to draw, for want of a graphics device.
  bool IsSoftware() const;

  void AddCanvas(const CanvasPicture& picture);
  // At once, into the camera's target.
  void DrawCamera(const Camera& camera);

  // The last finished frame; none headless.
  Shared<Texture> ReadFrame();
  // Brings the pixels of a texture up to date with what a camera has drawn into it.
  void ReadTexture(Texture& texture);

 private:
  void Draw();
  void DrawCameras();
  void SelectFrame();
  void DrawOverlays();
  void Show();

  struct Device;
  std::unique_ptr<Device> m_Device;              // none: headless
  std::vector<const CanvasPicture*> m_Canvases;  // back to front
};

// Saves the last finished frame as a PNG file; false where there is none.
bool SaveFrame(const std::string& file);

}  // namespace engine
