#pragma once

#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"

namespace presentation {

// A texture coordinate as the files of faces and skins write it.
struct CustomVector2 {
  float x = 0;
  float y = 0;
  FIELDS(x, y)

  engine::Vector2 ToVector2() const { return {x, y}; }
};

}  // namespace presentation
