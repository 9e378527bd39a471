#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/Object.h"

namespace engine {

// Creates the objects of a template or scene file, in the order of the file and outside every
// scene. Errors are logged with file and line. A file that cannot be read at all gives no objects.
// `madeRoot` gets each root before its children are read, so that files can refer to each other.
std::vector<Ref<Object>> ReadObjects(std::string_view file, std::string_view text,
                                     const std::function<void(Ref<Object>)>& madeRoot = nullptr);

}  // namespace engine
