#include "engine/graphics/PictureStack.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/graphics/TextureOnDevice.h"

namespace engine {

const PictureStack::Place* PictureStack::PlaceOf(const Shared<Texture>& picture) {
  if (!picture) return nullptr;
  const TextureOnDevice& copy = picture->OnDevice.Get();
  if (copy.Place) return copy.Place.get();
  const bool isIcon = copy.FreesPixels && picture->Width() == Side && picture->Height() == Side;
  if (!isIcon || !picture->IsSmooth || picture->IsRepeated) return nullptr;
  struct Stacks {
    std::vector<Shared<PictureStack>> All;
  };
  std::vector<Shared<PictureStack>>& stacks = Local<Stacks>().All;
  const auto add = [&](const Shared<PictureStack>& stack) { return Add(picture, stack); };
  if (std::ranges::none_of(stacks, add)) add(stacks.emplace_back(New<PictureStack>()));
  return copy.Place.get();
}

// False if all layers are in use. A layer is free again when its picture is gone.
bool PictureStack::Add(const Shared<Texture>& picture, const Shared<PictureStack>& stack) {
  auto& places = stack->m_Places;
  const auto free = std::ranges::find_if(places, [](const auto& place) { return place.expired(); });
  if (free == places.end()) return false;
  const int layer = int(free - places.begin());
  const auto place = std::make_shared<const Place>(Place{stack, layer});
  picture->OnDevice.Get().Place = place;
  *free = place;
  stack->m_New.emplace_back(picture, layer);
  stack->Changed();
  return true;
}

void PictureStack::Bind(int unit) {
  if (!m_Layers) {
    m_Layers = DeviceHandle(DeviceKind::Texture);
    m_Frame = DeviceHandle(DeviceKind::FrameBuffer);
    glBindTexture(GL_TEXTURE_2D_ARRAY, m_Layers.Id());
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, Levels, GL_RGBA8, Side, Side, LayerCount);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  }
  for (const auto& [picture, layer] : m_New) Take(*picture, layer);
  m_New.clear();
  glActiveTexture(GLenum(GL_TEXTURE0 + unit));
  glBindTexture(GL_TEXTURE_2D_ARRAY, m_Layers.Id());
}

// Copies the picture with its smaller versions. It then needs no texture of its own, unless the
// world shows it as well.
void PictureStack::Take(const Texture& picture, int layer) {
  TextureOnDevice& copy = picture.OnDevice.Get();
  const bool isInWorld = bool(copy.Handle);
  BindTexture(0, &picture);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Frame.Id());
  glBindTexture(GL_TEXTURE_2D_ARRAY, m_Layers.Id());
  for (int level = 0; level < Levels; ++level) {
    const GLsizei side = Side >> level;
    glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D,
                           copy.Handle.Id(), level);
    glCopyTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, 0, 0, side, side);
  }
  if (!isInWorld) copy.Handle = {};
}

void PictureStack::Read(int layer, std::vector<uint8_t>& pixels) const {
  pixels.resize(std::size_t(Side) * Side * 4);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, m_Frame.Id());
  glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, m_Layers.Id(), 0, layer);
  glReadPixels(0, 0, Side, Side, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
}

}  // namespace engine
