#pragma once

#include <string>
#include <vector>

namespace tools {

// Runs one command of royale_assets and returns its exit code. The words do not include the
// program's name. Throws if a file cannot be written.
int RunCommand(std::vector<std::string> words);

}  // namespace tools
