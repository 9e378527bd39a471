#pragma once

#include <string_view>

#include "engine/core/Object.h"

namespace engine {

// Finds a child by its path or else by its name at any depth. Returns the root for an empty text.
Ref<Object> FindBelow(Object& root, std::string_view pathOrName);

}  // namespace engine
