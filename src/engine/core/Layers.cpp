/*
 * Translates layer names into numbers through a fixed table, and lists of names into masks with
 * one bit for each layer found. For example, "UI" and "Chest" give bits 5 and 15, so 32 + 32768 =
 * 32800.
 */
#include "engine/core/Layers.h"

#include <string>

#include "engine/core/Log.h"

namespace engine {
namespace {

constexpr struct {
  int Index;
  std::string_view Name;
} Layers[] = {
    {0, "Default"},       {5, "UI"},         {8, "Loading"},    {9, "HiddenUI"},
    {10, "WorldSpaceUI"}, {12, "SlotModel"}, {13, "Actor"},     {14, "VornObject"},
    {15, "Chest"},        {16, "SlotMap"},   {17, "MapObject"}, {18, "HidingArea"},
    {19, "AreaEffect"},
};

}  // namespace

int LayerIndex(std::string_view name) {
  for (const auto& layer : Layers) {
    if (layer.Name == name) return layer.Index;
  }
  return -1;
}

uint32_t LayerMask(std::initializer_list<std::string_view> names) {
  uint32_t mask = 0;
  for (const std::string_view name : names) {
    const int layer = LayerIndex(name);
    // Without this test, -1 would set bit 31, because -1 & 31 is 31.
    if (layer >= 0) {
      mask |= LayerMask(layer);
    } else {
      LogWarning("there is no layer named " + std::string(name));
    }
  }
  return mask;
}

}  // namespace engine
