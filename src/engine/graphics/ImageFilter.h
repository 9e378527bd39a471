#pragma once

#include "engine/graphics/Texture.h"

namespace engine {

// A component that changes the finished picture of the camera on its object, before the interface
// is drawn. Several filters run in the order of their components.
class ImageFilter {
 public:
  virtual ~ImageFilter() = default;
  // Both textures have the size of the picture. Copy or draw to the whole target, because the rest
  // is undefined.
  virtual void OnPicture(const Texture& source, const Texture& target) = 0;
};

// For filters: copies the source to the target, and scales it smoothly if the sizes differ.
void CopyPicture(const Texture& source, const Texture& target);
// The same, but to the frame buffer that is selected at present.
void FillWith(const Texture& source);
// A texture for temporary use. It is reused as soon as nobody refers to it any more.
Shared<Texture> TemporaryPicture(int width, int height);

}  // namespace engine
