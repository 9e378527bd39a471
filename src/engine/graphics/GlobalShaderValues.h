#pragma once

#include <string_view>

#include "engine/math/Vector4.h"

namespace engine {

// Sets a value for all shaders, by name. "_Position" is a position from which plants bend away. Its
// fourth number must be 1.
void SetGlobalShaderVector(std::string_view name, const Vector4& value);
Vector4 GetGlobalShaderVector(std::string_view name);

}  // namespace engine
