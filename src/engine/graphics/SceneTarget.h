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

 private:
  DeviceHandle m_Frame;
  DeviceHandle m_Color;
  DeviceHandle m_Depth;
  int m_Width = 0;
  int m_Height = 0;
  int m_RoomWidth = 0;
  int m_RoomHeight = 0;
};

}  // namespace engine
