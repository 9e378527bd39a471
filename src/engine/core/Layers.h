#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace engine {

// Layers of objects, numbered from 0 to 31. Cameras draw only some layers, and physics queries
// search only some. Both take a mask with one bit for each layer.
inline constexpr uint32_t AllLayers = ~0u;

// -1 if there is no such layer.
int LayerIndex(std::string_view name);

constexpr uint32_t LayerMask(int layer) {
  return 1u << (layer & 31);
}
// For example LayerMask({"Actor", "Chest"}). Unknown names are logged and ignored.
uint32_t LayerMask(std::initializer_list<std::string_view> names);

}  // namespace engine
