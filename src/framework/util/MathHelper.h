#pragma once

#include <algorithm>
#include <vector>

#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/ui/RectTransform.h"

namespace framework {

struct MathHelper {
  // Returns how many times divideNumber fits into number, ignoring their signs.
  static int32_t GetDivideTime(int32_t number, int32_t divideNumber);
  // Returns a random point inside a circle on the ground plane.
  static engine::Vector3 RandomPointOnUnitCircle(float radius);
  static bool IsInRange(const engine::Vector3& center, const engine::Vector3& target, float range) {
    return (target - center).LengthSquared() <= range * range;
  }
  static bool IsInRange(engine::Vector2 center, engine::Vector2 target, float range) {
    return (target - center).LengthSquared() <= range * range;
  }
  // The cell at this position of a square spiral: 1 is the middle, 2 to 9 are the first ring, 10 to
  // 25 the second.
  static engine::Vector2 GetSpiralPositionByIndex(int32_t n);

  // Swaps each item in turn with a random item of the whole list.
  template <class T>
  static void Shuffle(std::vector<T>& list) {
    for (std::size_t i = 0; i < list.size(); ++i) {
      std::swap(list[i], list[std::size_t(RandomIndex(int(list.size())))]);
    }
  }

 private:
  static int RandomIndex(int count);
};

// Returns the offset from a rectangle's pivot to its centre.
engine::Vector2 GetCenterOffset(const engine::RectTransform& rectTransform);

}  // namespace framework
