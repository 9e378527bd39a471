#pragma once

#include <map>
#include <string>

namespace peer {

// The design tables as a server publishes them, made from the files that people write in a folder:
// docs/content.md tells how. They stand by the address that a client asks for: "version.json" and
// "<version>/<language>/<Table>.json". The settings are values of the game's settings by their
// keys, in place of those in the files. Throws where a file cannot be read as what it should be.
std::map<std::string, std::string> PublishMasterData(
    const std::string& folder, const std::map<std::string, std::string>& settings = {});

}  // namespace peer
