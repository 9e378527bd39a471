#pragma once

#include "engine/graphics/DeviceHandle.h"
#include "engine/math/Vector2.h"

namespace engine {

class Texture;

// Where cameras draw: with depth, and smoothed edges where the device can.
class SceneTarget {
 public:
  // Selects a corner of this size for drawing.
  void Begin(int width, int height, bool isSmooth);
  // Selects the last corner again, with what was drawn there.
  void Resume() const;
  Vector2 Size() const { return {float(m_Width), float(m_Height)}; }
  // Selects the picture itself, with depth but without smoothed edges. Nothing needs copying then.
  void BeginIn(const Texture& picture);
  // Copies the corner into a picture's frame buffer.
  void CopyTo(uint32_t frameBuffer) const;
  // Makes the corner's depth a picture that shaders can read.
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
