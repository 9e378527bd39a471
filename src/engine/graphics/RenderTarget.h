#pragma once

#include <cstdint>

#include "engine/graphics/DeviceHandle.h"

namespace engine {

class Texture;

// A picture on the graphics device that is drawn into.
class RenderTarget {
 public:
  // Makes it the place that drawing goes to.
  void Begin(int width, int height);
  void Bind() const;
  void BindPicture(int unit) const;
  // Copies it to the window's surface.
  void Show(int width, int height) const;
  void Read(Texture& picture) const;

  int Width() const { return m_Width; }
  int Height() const { return m_Height; }

 private:
  DeviceHandle m_Frame;
  DeviceHandle m_Picture;
  int m_Width = 0;
  int m_Height = 0;
};

}  // namespace engine
