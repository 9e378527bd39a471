#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"

namespace framework {

class ZarnBaseResourceAccess;

// Loads an object template, from its bundle if asked and there is one, else from the content that
// comes with the program. The output runs once, with none where there is no such template.
engine::Routine LoadTemplate(engine::Ref<ZarnBaseResourceAccess> loader, bool isBundle,
                             std::string path,
                             std::function<void(engine::Ref<engine::Object>)> output);

}  // namespace framework
