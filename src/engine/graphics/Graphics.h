#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/graphics/Texture.h"

namespace engine {

struct CanvasPicture;

// Draws each frame into a picture of its own and shows it in the window. Headless it does nothing.
class Graphics {
 public:
  Graphics();
  ~Graphics();
  static Graphics& Current();

  void AddCanvas(const CanvasPicture& picture);
  // The last finished frame; none headless.
  Shared<Texture> ReadFrame();

 private:
  void Draw();
  void Show();

  struct Device;
  std::unique_ptr<Device> m_Device;  // none: headless
  std::vector<const CanvasPicture*> m_Canvases;  // back to front
};

// Saves the last finished frame as a PNG file; false where there is none.
bool SaveFrame(const std::string& file);

}  // namespace engine
