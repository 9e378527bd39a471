#pragma once

#include "engine/graphics/Texture.h"

namespace engine {

// A component that changes what the camera on its object has drawn, before the interface lies over
// it. Several work one after the other, in order of components.
class ImageFilter {
 public:
  virtual ~ImageFilter() = default;
  // Both have the picture's size. What is not copied or drawn to the target is undefined.
  virtual void OnPicture(const Texture& source, const Texture& target) = 0;
};

// Within a filter: fills the target with the source, smoothly where their sizes differ.
void CopyPicture(const Texture& source, const Texture& target);
// The same for the place that is selected for drawing.
void FillWith(const Texture& source);
// A picture for a moment. It may be used again as soon as nobody holds it any more.
Shared<Texture> TemporaryPicture(int width, int height);

}  // namespace engine
