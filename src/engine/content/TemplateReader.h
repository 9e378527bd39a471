#pragma once

#include <string_view>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

// Builds the objects of a template or scene file, outside every scene, in the order of the file.
// What is wrong is logged with file and line; a file that cannot be read at all gives nothing.
std::vector<Ref<Object>> ReadObjects(std::string_view file, std::string_view text);

}  // namespace engine
