#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"

namespace framework {

class ZarnBaseResourceAccess;

// Loads an object template from its bundle, if asked and there is one, or else from the built-in
// content. The callback runs exactly once, with none if there is no such template.
engine::Routine LoadTemplate(engine::Ref<ZarnBaseResourceAccess> loader, bool isBundle,
                             std::string path,
                             std::function<void(engine::Ref<engine::Object>)> output);

}  // namespace framework
