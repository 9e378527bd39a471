#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/graphics/DeviceHandle.h"
#include "engine/graphics/Texture.h"

namespace engine {

// A texture with many layers, each of which holds an icon. The interface can therefore draw
// different icons with one call. They look exactly as if each had its own texture.
class PictureStack : public Texture {
 public:
  struct Place {
    Shared<PictureStack> Stack;
    int Layer = 0;
    // Added to the x of texture coordinates from 0 to 1, it also tells the layer.
    float Shift() const { return float(Layer) * 2 + 0.5f; }
  };
  // Where the interface finds the picture. None if it is no icon from a file, or if the world has
  // shown it before.
  static const Place* PlaceOf(const Shared<Texture>& picture);

  // Selects the layers for drawing.
  void Bind(int unit);

 private:
  static constexpr int Side = 128, Levels = 8, LayerCount = 64;

  static bool Add(const Shared<Texture>& picture, const Shared<PictureStack>& stack);

  std::vector<std::weak_ptr<const Place>> m_Places;         // of each layer that was ever used
  std::vector<std::pair<int, std::vector<uint8_t>>> m_New;  // layers and their pixels
  DeviceHandle m_Layers;
};

}  // namespace engine
