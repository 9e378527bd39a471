#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace engine {

// The layers of objects, numbered 0 to 31. Cameras choose by them what they draw, and physics
// queries what they find; both take a mask with one bit for each layer.
inline constexpr uint32_t AllLayers = ~0u;

// -1 where there is no such layer.
int LayerIndex(std::string_view name);
// Empty for a layer without a name.
std::string_view LayerName(int layer);

constexpr uint32_t LayerMask(int layer) {
  return 1u << (layer & 31);
}
// LayerMask({"Actor", "Chest"}); names without a layer add nothing and are logged.
uint32_t LayerMask(std::initializer_list<std::string_view> names);

}  // namespace engine
