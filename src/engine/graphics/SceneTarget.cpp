/*
 * Manages the frame buffers that cameras draw into. Begin selects an area in a shared buffer that
 * may be multisampled, CopyTo resolves its colour into another frame buffer, and CopyDepth with
 * BindDepth makes its depth readable for shaders. BeginIn takes a separate way: it draws straight
 * into a picture and leaves the area of Begin, and so Size and Resume, as they were.
 */
#include "engine/graphics/SceneTarget.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/graphics/Texture.h"
#include "engine/graphics/TextureOnDevice.h"

namespace engine {
namespace {

// Four samples per pixel, except for large pictures, which would need too much memory.
GLsizei SampleCount(int width, int height) {
  // 3840 by 2160 is 8,294,400 pixels and stays below this limit of 9,437,184, while 5120 by 2880
  // is above it.
  constexpr int64_t largest = 4096 * 2304;
  GLint most = 0;
  glGetIntegerv(GL_MAX_SAMPLES, &most);
  return int64_t(width) * height > largest ? 0 : std::min(most, 4);
}

}  // namespace

void SceneTarget::Begin(int width, int height, bool isSmooth) {
  m_Width = width;
  m_Height = height;
  // The buffers only grow, so that cameras of different sizes can take turns without new storage:
  // 1000 by 500 and then 500 by 800 leaves room for 1000 by 800. The viewport limits drawing to
  // the corner at 0, 0.
  if (width > m_RoomWidth || height > m_RoomHeight || isSmooth != m_IsSmooth) {
    m_IsSmooth = isSmooth;
    m_RoomWidth = std::max(width, m_RoomWidth);
    m_RoomHeight = std::max(height, m_RoomHeight);
    const GLsizei samples = isSmooth ? SampleCount(m_RoomWidth, m_RoomHeight) : 0;
    m_Frame = DeviceHandle(DeviceKind::FrameBuffer);
    m_Color = DeviceHandle(DeviceKind::RenderBuffer);
    m_Depth = DeviceHandle(DeviceKind::RenderBuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, m_Frame.Id());
    const auto attach = [&](const DeviceHandle& buffer, GLenum format, GLenum place) {
      glBindRenderbuffer(GL_RENDERBUFFER, buffer.Id());
      glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples, format, m_RoomWidth, m_RoomHeight);
      glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer.Id());
    };
    attach(m_Color, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(m_Depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);
  }
  Resume();
}

void SceneTarget::Resume() const {
  glBindFramebuffer(GL_FRAMEBUFFER, m_Frame.Id());
  glViewport(0, 0, m_Width, m_Height);
}

void SceneTarget::BeginIn(const Texture& picture) {
  DrawInto(picture);
  if (!m_DirectFrame) {
    m_DirectFrame = DeviceHandle(DeviceKind::FrameBuffer);
    m_DirectDepth = DeviceHandle(DeviceKind::RenderBuffer);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, m_DirectFrame.Id());
  glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D,
                         picture.OnDevice.Get().Handle.Id(), 0);
  const Vector2 size(float(picture.Width()), float(picture.Height()));
  // Pictures of the same size share the depth buffer, so its storage is made anew only when the
  // size changes.
  if (size == m_DirectSize) return;
  m_DirectSize = size;
  glBindRenderbuffer(GL_RENDERBUFFER, m_DirectDepth.Id());
  glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, picture.Width(), picture.Height());
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER,
                            m_DirectDepth.Id());
}

void SceneTarget::CopyTo(uint32_t frameBuffer) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Frame.Id());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frameBuffer);
  // A multisampled source allows no scaling, so both rectangles are the same.
  glBlitFramebuffer(0, 0, m_Width, m_Height, 0, 0, m_Width, m_Height, GL_COLOR_BUFFER_BIT,
                    GL_NEAREST);
}

void SceneTarget::CopyDepth() {
  // Unlike the buffers above, this texture matches the area exactly, so that coordinates from 0 to
  // 1 cover all of it.
  if (m_DepthWidth != m_Width || m_DepthHeight != m_Height) {
    m_DepthWidth = m_Width;
    m_DepthHeight = m_Height;
    m_DepthPicture = DeviceHandle(DeviceKind::Texture);
    m_DepthFrame = DeviceHandle(DeviceKind::FrameBuffer);
    BindDepth(0);
    // The format must equal that of m_Depth, or the copy of the depth fails.
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_DEPTH_COMPONENT24, m_Width, m_Height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_FRAMEBUFFER, m_DepthFrame.Id());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_TEXTURE_2D, m_DepthPicture.Id(),
                           0);
  }
  // The depth frame stays selected for drawing afterwards, so Resume or another target has to
  // follow before more is drawn.
  glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Frame.Id());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, m_DepthFrame.Id());
  glBlitFramebuffer(0, 0, m_Width, m_Height, 0, 0, m_Width, m_Height, GL_DEPTH_BUFFER_BIT,
                    GL_NEAREST);
}

void SceneTarget::BindDepth(int unit) const {
  glActiveTexture(GLenum(GL_TEXTURE0 + unit));
  glBindTexture(GL_TEXTURE_2D, m_DepthPicture.Id());
}

}  // namespace engine
