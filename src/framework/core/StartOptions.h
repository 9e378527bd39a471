#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Application.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace framework {

// As shown to players. The server list says which versions its servers accept.
inline constexpr const char* GameVersion = "1.1";

// Returns the role that the text of ZarnFrameworkConfig.txt sets, or nothing if it sets none.
// Throws if the role is unknown.
std::optional<ZarnServerMode> ReadServerMode(std::string_view text);

// The folders of content for this command line. Each "-package FOLDER" overlays those after it and
// the common content. A relative folder is in the current folder, or else where the program is
// installed. Throws if a folder does not exist.
std::vector<std::string> FindContentFolders(const std::vector<std::string>& arguments);

// Derives the application's options from the command line and the content. A package whose
// ZarnFrameworkConfig.txt says ServerMode=Server makes the program a headless battle server. Throws
// an error that lists the options if the client does not know one.
engine::ApplicationOptions ReadStartOptions(std::vector<std::string> arguments);

}  // namespace framework
