#pragma once

#include <string_view>

#include "engine/core/Object.h"

namespace engine {

// An object by path, or else the first below that bears the name, as bones are known. Empty: the
// root itself.
Ref<Object> FindBelow(Object& root, std::string_view pathOrName);

}  // namespace engine
