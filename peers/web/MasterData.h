#pragma once

#include <map>
#include <optional>
#include <string>

#include "../Term.h"

namespace peer {

// Converts the design tables from the files in a folder into the form in which a server publishes
// them. The files are described in docs/tables.md. The result is sorted by the address that a
// client asks for: "version.json" and "<version>/<language>/<Table>.json". The given settings
// replace those in the files. If a term is given, the active season gets its dates, and the other
// seasons follow it. Throws if a file is invalid.
std::map<std::string, std::string> PublishMasterData(
    const std::string& folder, const std::map<std::string, std::string>& settings = {},
    const std::optional<Term>& present = {});

}  // namespace peer
