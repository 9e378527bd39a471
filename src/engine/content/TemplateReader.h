#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

// Builds the objects of a template or scene file, outside every scene, in the order of the file.
// What is wrong is logged with file and line; a file that cannot be read at all gives nothing.
// Each root is made known before anything below it is read, for files that refer to each other.
std::vector<Ref<Object>> ReadObjects(std::string_view file, std::string_view text,
                                     const std::function<void(Ref<Object>)>& madeRoot = nullptr);

}  // namespace engine
