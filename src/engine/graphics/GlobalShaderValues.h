#pragma once

#include <string_view>

#include "engine/math/Vector4.h"

namespace engine {

// Values that all shaders see, by name. "_Position" is where plants bend away: somebody's place,
// with 1 as the fourth number.
void SetGlobalShaderVector(std::string_view name, const Vector4& value);
Vector4 GetGlobalShaderVector(std::string_view name);

}  // namespace engine
