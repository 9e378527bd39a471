/*
 * Keeps the copy of a texture on the graphics device in step with its pixels in memory. Each
 * texture carries a TextureOnDevice record, and comparing its versions with the texture's own
 * decides what to upload. BindTexture is the way to the device: it creates the handle, sets the
 * sampling and uploads if needed, and DrawInto builds on it. PixelsOf goes the other way, for
 * pixels that come from a file or were given up after the upload.
 */
#include "engine/graphics/TextureOnDevice.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/device/Window.h"
#include "engine/graphics/Texture.h"

namespace engine {
namespace {

// One opaque white pixel stands in for a missing texture, so a shader that multiplies by the
// texture keeps its colour.
struct WhiteTexture : Texture {
  WhiteTexture() : Texture(1, 1) { Pixels().assign(4, 255); }
};

std::size_t SizeOf(const Texture& texture) {
  return std::size_t(texture.Width()) * std::size_t(texture.Height()) * 4;
}

// Where the pixels are does not change what a texture is, so this also works for constant ones.
std::vector<uint8_t>& PixelsToChange(const Texture& texture) {
  return const_cast<Texture&>(texture).Pixels();
}

// Replaces the pixels in memory with those of the file, once: the reset keeps later calls from
// overwriting changes.
void TakeFilePixels(const Texture& texture) {
  std::optional<Prepared<std::vector<uint8_t>>>& pixels = texture.OnDevice.Get().FilePixels;
  if (pixels) PixelsToChange(texture) = std::move(pixels->Get());
  pixels.reset();
}

// Empty memory is fine only while the version is the uploaded one. After Changed(), the device's
// copy no longer counts as the texture's content.
bool HasOnlyDevicePixels(const Texture& texture) {
  const TextureOnDevice& copy = texture.OnDevice.Get();
  return copy.FreesPixels && texture.Pixels().empty() && copy.Version == texture.Version();
}

// Works on the texture that is bound at the moment, so BindTexture has to select it first.
void Upload(const Texture& texture, TextureOnDevice& copy) {
  const bool isSameSize = copy.Width == texture.Width() && copy.Height == texture.Height();
  const bool hasRows = copy.RowsVersion == texture.Version();
  // The row range counts only if RowsVersion is the present version, and its end is exclusive.
  // Rows 10 to 14 of a picture 256 wide upload 4 rows from byte 10 * 256 * 4 = 10240.
  const int first = hasRows ? copy.FirstRow : 0, end = hasRows ? copy.EndRow : texture.Height();
  copy.Width = texture.Width();
  copy.Height = texture.Height();
  copy.Version = texture.Version();
  // With an unchanged size the existing storage is reused. A new size needs new storage and thus
  // all rows.
  if (isSameSize) {
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, first, copy.Width, end - first, GL_RGBA, GL_UNSIGNED_BYTE,
                    texture.Pixels().data() + std::ptrdiff_t(first) * copy.Width * 4);
  } else {
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, copy.Width, copy.Height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                 texture.Pixels().data());
  }
  if (texture.HasMipmaps) glGenerateMipmap(GL_TEXTURE_2D);
  if (!copy.FreesPixels) return;
  IsOpaque(texture);  // determined now, because it needs the pixels
  // Assigning a new vector releases the memory, which clear() would not.
  PixelsToChange(texture) = std::vector<uint8_t>();
}

void Describe(const TextureOnDevice& copy) {
  const GLint filter = copy.IsSmooth ? GL_LINEAR : GL_NEAREST;
  const GLint edge = copy.IsRepeated ? GL_REPEAT : GL_CLAMP_TO_EDGE;
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
  // A filter that uses mipmaps makes a texture without them incomplete, so it is chosen only where
  // they exist.
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER,
                  copy.HasMipmaps ? GL_LINEAR_MIPMAP_NEAREST : filter);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, edge);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, edge);
}

}  // namespace

// Pixels in memory are returned directly. The other path changes texture unit 0, the frame buffer
// and the viewport, so don't call it in the middle of drawing without selecting these again.
const std::vector<uint8_t>& PixelsOf(const Texture& texture) {
  TakeFilePixels(texture);
  if (!HasOnlyDevicePixels(texture)) return texture.Pixels();
  Window::Current().BeginDrawing();
  DrawInto(texture);
  texture.OnDevice.Get().Frame = {};  // nothing is drawn into it
  std::vector<uint8_t>& pixels = PixelsToChange(texture);
  pixels.resize(SizeOf(texture));
  ReadSelected(const_cast<Texture&>(texture));
  return pixels;
}

void BindTexture(int unit, const Texture* texture, bool isRepeated) {
  if (texture != nullptr) TakeFilePixels(*texture);
  // The byte count must match the size, such as 64 bytes for 4 x 4, because an upload reads that
  // many.
  const bool isComplete =
      texture != nullptr && texture->Width() > 0 && texture->Height() > 0 &&
      (texture->Pixels().size() == SizeOf(*texture) || HasOnlyDevicePixels(*texture));
  if (!isComplete) texture = &Local<WhiteTexture>();
  TextureOnDevice& copy = texture->OnDevice.Get();
  if (!copy.Handle) copy.Handle = DeviceHandle(DeviceKind::Texture);
  glActiveTexture(GLenum(GL_TEXTURE0 + unit));
  glBindTexture(GL_TEXTURE_2D, copy.Handle.Id());
  isRepeated = isRepeated || texture->IsRepeated;
  const bool isNew = copy.Version == 0;
  // The device keeps these settings with the texture, so they are set only on a change. Binding
  // one texture by turns with and without repetition sets them each time.
  if (isNew || copy.IsSmooth != texture->IsSmooth || copy.IsRepeated != isRepeated ||
      copy.HasMipmaps != texture->HasMipmaps) {
    copy.IsSmooth = texture->IsSmooth;
    copy.IsRepeated = isRepeated;
    // Mipmaps are created when the pixels are uploaded.
    if (texture->HasMipmaps && !copy.HasMipmaps) copy.Version = 0;
    copy.HasMipmaps = texture->HasMipmaps;
    Describe(copy);
  }
  if (copy.Version != texture->Version()) Upload(*texture, copy);
}

// Joins successive changes into one range: rows 2 to 5 and then 8 to 10 upload 2 to 10. If a plain
// Changed() came before, neither condition holds and the whole picture stays due.
void RowsChanged(Texture& texture, int first, int end) {
  TextureOnDevice& copy = texture.OnDevice.Get();
  // Both comparisons need the version from before Changed().
  const bool isFirst = copy.Version == texture.Version();
  const bool isNext = copy.RowsVersion == texture.Version();
  texture.Changed();
  if (!isFirst && !isNext) return;
  copy.RowsVersion = texture.Version();
  copy.FirstRow = isFirst ? first : std::min(copy.FirstRow, first);
  copy.EndRow = isFirst ? end : std::max(copy.EndRow, end);
}

// The answer is kept per version, so the pixels are searched once for each. The search looks at
// bytes 3, 7, 11 and so on; a texture without pixels is not opaque.
bool IsOpaque(const Texture& texture) {
  TextureOnDevice& copy = texture.OnDevice.Get();
  if (copy.Frame) return false;
  if (copy.CheckedVersion != texture.Version()) {
    copy.CheckedVersion = texture.Version();
    const std::vector<uint8_t>& bytes = PixelsOf(texture);
    std::size_t alpha = 3;
    while (alpha < bytes.size() && bytes[alpha] == 0xff) alpha += 4;
    copy.IsOpaque = !bytes.empty() && alpha >= bytes.size();
  }
  return copy.IsOpaque;
}

uint32_t DrawInto(const Texture& texture) {
  // Binding first creates the handle and its storage, which the frame buffer is then attached to.
  BindTexture(0, &texture);
  TextureOnDevice& copy = texture.OnDevice.Get();
  if (!copy.Frame) {
    copy.Frame = DeviceHandle(DeviceKind::FrameBuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, copy.Frame.Id());
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, copy.Handle.Id(),
                           0);
  }
  glBindFramebuffer(GL_FRAMEBUFFER, copy.Frame.Id());
  glViewport(0, 0, texture.Width(), texture.Height());
  return copy.Frame.Id();
}

// glReadPixels doesn't know the vector's size, so it must already hold width * height * 4 bytes.
void ReadSelected(Texture& texture) {
  glReadPixels(0, 0, texture.Width(), texture.Height(), GL_RGBA, GL_UNSIGNED_BYTE,
               texture.Pixels().data());
}

}  // namespace engine
