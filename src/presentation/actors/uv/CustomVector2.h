#pragma once

#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// A texture coordinate in the files for faces and skins.
struct CustomVector2 {
  float x = 0;
  float y = 0;
  FIELDS(x, y)

  engine::Vector2 ToVector2() const { return {x, y}; }
};

}  // namespace presentation
