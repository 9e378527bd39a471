#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string_view>

namespace engine {

// The named layers that objects stand on: cameras, rays and triggers choose by them. An object's
// layer is 0..31, and 0 is the default one.
class Layers {
 public:
  // By name in any letter case, or by number as text.
  static std::optional<int> Find(std::string_view name);
  // Throws std::invalid_argument where there is no such layer.
  static int IndexOf(std::string_view name);
  // One bit for each layer.
  static uint32_t Mask(std::initializer_list<std::string_view> names);
  // Empty where the layer has no name.
  static std::string_view NameOf(int index);
};

}  // namespace engine
