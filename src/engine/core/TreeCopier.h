#pragma once

#include "engine/core/Object.h"

namespace engine {

// Copies an object with all below it, outside every scene: no hook runs on the copy. References
// within the tree point into the copy. Components of a class that is not registered are left out.
class TreeCopier {
 public:
  static Ref<Object> CopyOutside(const Object& original);
};

}  // namespace engine
