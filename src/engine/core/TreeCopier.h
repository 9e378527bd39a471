#pragma once

#include "engine/core/Object.h"

namespace engine {

// Copies an object with all its children, outside every scene, so no hook runs on the copy.
// References within the tree refer to the copies. Components without a registered class are left
// out.
class TreeCopier {
 public:
  static Ref<Object> CopyOutside(const Object& original);
};

}  // namespace engine
