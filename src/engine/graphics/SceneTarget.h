#pragma once

#include "engine/graphics/DeviceHandle.h"

namespace engine {

// Where cameras draw: with depth, and smoothed edges where the device can.
class SceneTarget {
 public:
  // Selects a corner of this size for drawing.
  void Begin(int width, int height);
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
  int m_DepthWidth = 0;
  int m_DepthHeight = 0;
  int m_Width = 0;
  int m_Height = 0;
  int m_RoomWidth = 0;
  int m_RoomHeight = 0;
};

}  // namespace engine
