#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Application.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace framework {

// Returns the role that the text of ZarnFrameworkConfig.txt sets, or nothing if it sets none.
// Throws if the role is unknown.
std::optional<ZarnServerMode> ReadServerMode(std::string_view text);

// Derives the application's options from the command line and the content. "-package FOLDER"
// overlays the common content with that folder, and throws if it does not exist. A package whose
// ZarnFrameworkConfig.txt says ServerMode=Server makes the program a headless battle server.
engine::ApplicationOptions ReadStartOptions(std::vector<std::string> arguments);

}  // namespace framework
