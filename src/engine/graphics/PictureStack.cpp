/*
 * Collects icons of equal size in the layers of array textures. PlaceOf gives a suitable picture a
 * layer when it is first asked for, and Add queues its pixels. They reach the device at the next
 * Bind, which also creates the layers when needed. The texture owns its Place and the stack only
 * observes it, which is how a layer becomes free.
 */
#include "engine/graphics/PictureStack.h"

#include <GLES3/gl3.h>

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/graphics/TextureOnDevice.h"

namespace engine {
namespace {

// Makes a square picture half as wide and high.
void Halve(std::vector<uint8_t>& pixels, int side) {
  // Works in place, as the writing position never overtakes the reading one.
  std::size_t next = 0;
  for (int y = 0; y + 1 < side; y += 2) {
    for (int x = 0; x + 1 < side; x += 2) {
      const uint8_t* corner = &pixels[std::size_t(y * side + x) * 4];
      const uint8_t* above = corner + side * 4;
      for (int part = 0; part < 4; ++part) {
        const int sum = corner[part] + corner[part + 4] + above[part] + above[part + 4];
        // Adding 2 rounds to the nearest number: a sum of 7 gives 2, not 1.
        pixels[next++] = uint8_t((sum + 2) / 4);
      }
    }
  }
}

}  // namespace

const PictureStack::Place* PictureStack::PlaceOf(const Shared<Texture>& picture) {
  if (!picture) return nullptr;
  const TextureOnDevice& copy = picture->OnDevice.Get();
  if (copy.Place) return copy.Place.get();
  // All layers share one size and one way of sampling, so only pictures with exactly these
  // settings fit.
  const bool isIcon = picture->Width() == Side && picture->Height() == Side && picture->IsSmooth &&
                      picture->HasMipmaps && !picture->IsRepeated;
  if (!isIcon || !copy.FilePixels) return nullptr;
  struct Stacks {
    std::vector<Shared<PictureStack>> All;
  };
  std::vector<Shared<PictureStack>>& stacks = Local<Stacks>().All;
  const auto add = [&](const Shared<PictureStack>& stack) { return Add(picture, stack); };
  // Stops at the first stack that has room. A new stack is only created if all are full.
  if (std::ranges::none_of(stacks, add)) add(stacks.emplace_back(New<PictureStack>()));
  return copy.Place.get();
}

// False if all layers are in use. A layer is free again when its picture is gone.
bool PictureStack::Add(const Shared<Texture>& picture, const Shared<PictureStack>& stack) {
  auto& places = stack->m_Places;
  auto free = std::ranges::find_if(places, [](const auto& place) { return place.expired(); });
  if (free != places.end()) {
    // A reused layer gets a different picture, although its number stays the same.
    stack->Changed();
  } else if (places.size() < LayerCount) {
    // Growing can move the elements, so the iterator is replaced by the returned one.
    free = places.emplace(free);
  } else {
    return false;
  }
  const auto place = std::make_shared<const Place>(Place{stack, int(free - places.begin())});
  *free = picture->OnDevice.Get().Place = place;
  stack->m_New.emplace_back(place->Layer, picture->OnDevice.Get().FilePixels->Take());
  return true;
}

void PictureStack::Bind(int unit) {
  glActiveTexture(GLenum(GL_TEXTURE0 + unit));
  const bool isNew = !m_Layers;
  if (isNew) m_Layers = DeviceHandle(DeviceKind::Texture);
  glBindTexture(GL_TEXTURE_2D_ARRAY, m_Layers.Id());
  if (isNew) {
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, Levels, GL_RGBA8, Side, Side, LayerCount);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  }
  for (auto& [layer, pixels] : m_New) {
    // Each level is half as large as the one before, from 128 down to 1 pixel.
    for (int level = 0; level < Levels; ++level) {
      const int side = Side >> level;
      glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, 0, 0, layer, side, side, 1, GL_RGBA,
                      GL_UNSIGNED_BYTE, pixels.data());
      Halve(pixels, side);
    }
  }
  m_New.clear();
}

}  // namespace engine
