#include "engine/core/Layers.h"

#include <stdexcept>
#include <string>

#include "engine/text/Strings.h"

namespace engine {
namespace {

constexpr int Count = 32;

struct NamedLayer {
  std::string_view Name;
  int Index;
};

constexpr NamedLayer All[] =
    {
        {"Default", 0},     {"UI", 5},
        {"HiddenUI", 6},    {"WorldSpaceUI", 7},
        {"Loading", 8},     {"MapObject", 9},
        {"HidingArea", 10}, {"AreaEffect", 11},
        {"Preview", 12},  // models that are drawn into a picture of their own
        {"Actor", 13},      {"VornObject", 14},
        {"Chest", 15},      {"Minimap", 16},  // marks that a preview leaves out
};

}  // namespace

std::optional<int> Layers::Find(std::string_view name) {
  for (const NamedLayer& layer : All) {
    if (EqualsIgnoreCase(layer.Name, name)) return layer.Index;
  }
  const std::optional<int> index = TryParseInt(name);
  return index && *index >= 0 && *index < Count ? index : std::nullopt;
}

int Layers::IndexOf(std::string_view name) {
  if (const std::optional<int> index = Find(name)) return *index;
  throw std::invalid_argument("there is no layer " + std::string(name));
}

uint32_t Layers::Mask(std::initializer_list<std::string_view> names) {
  uint32_t mask = 0;
  for (std::string_view name : names) mask |= 1u << IndexOf(name);
  return mask;
}

std::string_view Layers::NameOf(int index) {
  for (const NamedLayer& layer : All) {
    if (layer.Index == index) return layer.Name;
  }
  return {};
}

}  // namespace engine
