#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace framework {

// Helpers for positioning and scaling objects.
struct TransformExtensions {
  // Sets the world scale, compensating for the scales of the parents.
  static void SetScale(engine::Object& me, const engine::Vector3& scale);
  // Resets the local position, rotation and scale.
  static void Normalize(engine::Object& me);
  // Moves the object below the active object of that name or path; logs if there is none.
  static void SetParent(engine::Object& me, std::string_view path);
  // Returns the path from the root, such as "A/B/C".
  static std::string GetPath(const engine::Object& me) { return me.Path().substr(1); }
};

// Orders components by their distance from a position, nearest first. None sorts before all.
struct DistanceComparer {
  engine::Vector3 TargetPosition;

  int Compare(engine::Ref<engine::Component> x, engine::Ref<engine::Component> y) const;
  bool operator()(engine::Ref<engine::Component> x, engine::Ref<engine::Component> y) const {
    return Compare(x, y) < 0;
  }
};

}  // namespace framework
