#pragma once

#include "engine/graphics/DeviceHandle.h"
#include "engine/math/Vector2.h"

namespace engine {

class Texture;

// The frame buffer to which cameras draw. It has a depth buffer, and smooth edges if the device
// supports them.
class SceneTarget {
 public:
  // Selects an area of this size for drawing.
  void Begin(int width, int height, bool isSmooth);
  // Selects the same area again, with its present content.
  void Resume() const;
  Vector2 Size() const { return {float(m_Width), float(m_Height)}; }
  // Draws directly to the picture, with depth but without smooth edges. The result then needs no
  // copying.
  void BeginIn(const Texture& picture);
  // Copies the area to the frame buffer of a picture.
  void CopyTo(uint32_t frameBuffer) const;
  // Copies the depth of the area to a texture for shaders.
  void CopyDepth();
  void BindDepth(int unit) const;

 private:
  DeviceHandle m_Frame;
  DeviceHandle m_Color;
  DeviceHandle m_Depth;
  DeviceHandle m_DepthFrame;
  DeviceHandle m_DepthPicture;
  DeviceHandle m_DirectFrame;
  DeviceHandle m_DirectDepth;
  Vector2 m_DirectSize;
  bool m_IsSmooth = false;
  int m_DepthWidth = 0;
  int m_DepthHeight = 0;
  int m_Width = 0;
  int m_Height = 0;
  int m_RoomWidth = 0;
  int m_RoomHeight = 0;
};

}  // namespace engine
