#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Application.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace framework {

// What the text of ZarnFrameworkConfig.txt says about the role; none where it leaves that open.
// Throws where it names a role that does not exist.
std::optional<ZarnServerMode> ReadServerMode(std::string_view text);

// How this process starts, by its command line and its content. "-package FOLDER" lays a folder's
// files over the common content; one whose ZarnFrameworkConfig.txt says ServerMode=Server makes the
// program a battle server, which opens no window. Throws where there is no such folder.
engine::ApplicationOptions ReadStartOptions(std::vector<std::string> arguments);

}  // namespace framework
