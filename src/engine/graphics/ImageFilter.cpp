/*
 * Fills frame buffers with a picture by means of a small shader, and keeps a pool of pictures that
 * filters borrow for as long as they hold a reference.
 */
#include "engine/graphics/ImageFilter.h"

#include <GLES3/gl3.h>

#include <vector>

#include "engine/core/Application.h"
#include "engine/graphics/PictureDrawer.h"
#include "engine/graphics/TextureOnDevice.h"

namespace engine {
namespace {

struct Copier : PictureDrawer {
  Copier() : PictureDrawer("vec4 calculate(vec2 place) { return texture(first, place); }") {}
};

}  // namespace

void CopyPicture(const Texture& source, const Texture& target) {
  DrawInto(target);
  FillWith(source);
}

void FillWith(const Texture& source) {
  BindTexture(0, &source);
  Local<Copier>().Draw();
}

Shared<Texture> TemporaryPicture(int width, int height) {
  struct Pool : std::vector<Shared<Texture>> {};
  constexpr std::size_t most = 12;
  Pool& pool = Local<Pool>();
  const auto isFree = [](const Shared<Texture>& picture) {
    return picture.Pointer().use_count() == 1;
  };
  for (const Shared<Texture>& picture : pool) {
    if (isFree(picture) && picture->Width() == width && picture->Height() == height) return picture;
  }
  // A use count of 1 means that only the pool holds a picture. Once it has 12, the free ones are
  // dropped; if all are in use, it grows further.
  if (pool.size() >= most) std::erase_if(pool, isFree);
  pool.push_back(New<Texture>(width, height));
  return pool.back();
}

}  // namespace engine
