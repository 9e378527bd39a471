#pragma once

#include <cstdint>
#include <memory>

namespace engine {

enum class DeviceKind : uint8_t {
  Texture,
  Buffer,
  VertexArray,
  FrameBuffer,
  RenderBuffer,
  Program
};

// Owns a resource of the graphics device, such as a texture. It may be destroyed on any thread, and
// after the device. The resource is freed when the device starts its next frame.
class DeviceHandle {
 public:
  DeviceHandle() = default;
  explicit DeviceHandle(DeviceKind kind);
  ~DeviceHandle();
  DeviceHandle(DeviceHandle&& other) noexcept { *this = std::move(other); }
  DeviceHandle& operator=(DeviceHandle&& other) noexcept;

  uint32_t Id() const { return m_Id; }
  explicit operator bool() const { return m_Id != 0; }

  static void FreeDropped();

 private:
  struct Bin;

  uint32_t m_Id = 0;
  DeviceKind m_Kind = DeviceKind::Texture;
  std::shared_ptr<Bin> m_Bin;
};

// The data that the graphics device has for an asset. A copy of the asset starts with new, empty
// data.
template <class T>
class DeviceCopy {
 public:
  DeviceCopy() = default;
  DeviceCopy(const DeviceCopy&) {}
  DeviceCopy& operator=(const DeviceCopy&) { return *this; }

  T& Get() const {
    if (!m_Copy) m_Copy = std::make_shared<T>();
    return *m_Copy;
  }

 private:
  mutable std::shared_ptr<T> m_Copy;
};

}  // namespace engine
