/*
 * Keeps a colour texture with a frame buffer around it, so that a drawn picture can be used as a
 * texture, shown in the window or read back. Begin has to come first, because it creates both for
 * the given size.
 */
#include "engine/graphics/RenderTarget.h"

#include <GLES3/gl3.h>

#include "engine/graphics/Texture.h"

namespace engine {

void RenderTarget::Begin(int width, int height) {
  // Storage from glTexStorage2D cannot change its size, so another size needs a new texture. With
  // the same size, the old content stays.
  if (width != m_Width || height != m_Height) {
    m_Width = width;
    m_Height = height;
    m_Picture = DeviceHandle(DeviceKind::Texture);
    m_Frame = DeviceHandle(DeviceKind::FrameBuffer);
    glBindTexture(GL_TEXTURE_2D, m_Picture.Id());
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glBindFramebuffer(GL_FRAMEBUFFER, m_Frame.Id());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, m_Picture.Id(), 0);
  }
  Bind();
}

void RenderTarget::Bind() const {
  glBindFramebuffer(GL_FRAMEBUFFER, m_Frame.Id());
  glViewport(0, 0, m_Width, m_Height);
}

void RenderTarget::BindPicture(int unit) const {
  glActiveTexture(GLenum(GL_TEXTURE0 + unit));
  glBindTexture(GL_TEXTURE_2D, m_Picture.Id());
}

void RenderTarget::Show(int width, int height) const {
  glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Frame.Id());
  glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
  glBlitFramebuffer(0, 0, m_Width, m_Height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

void RenderTarget::Read(Texture& picture) const {
  glBindFramebuffer(GL_FRAMEBUFFER, m_Frame.Id());
  // The picture needs room for width times height times 4 bytes before the call. The bottom row
  // comes first.
  glReadPixels(0, 0, m_Width, m_Height, GL_RGBA, GL_UNSIGNED_BYTE, picture.Pixels().data());
  picture.Changed();
}

}  // namespace engine
