#pragma once

#include <string>
#include <string_view>

#include "engine/core/Object.h"

namespace framework {

// What placing objects needs beyond their own operations.
struct TransformExtensions {
  // In the world, whatever the parents' scales are.
  static void SetScale(engine::Object& me, const engine::Vector3& scale);
  // At the parent's place, turned and sized like it.
  static void Normalize(engine::Object& me);
  // Below the active object of that name or path; only logged where there is none.
  static void SetParent(engine::Object& me, std::string_view path);
  // "A/B/C" from the root down.
  static std::string GetPath(const engine::Object& me) { return me.Path().substr(1); }
};

// The nearest to a place first, none before all.
struct DistanceComparer {
  engine::Vector3 TargetPosition;

  int Compare(engine::Ref<engine::Component> x, engine::Ref<engine::Component> y) const;
  bool operator()(engine::Ref<engine::Component> x, engine::Ref<engine::Component> y) const {
    return Compare(x, y) < 0;
  }
};

}  // namespace framework
