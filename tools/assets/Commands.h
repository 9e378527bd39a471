#pragma once

#include <string>
#include <vector>

namespace tools {

// Runs one command line of royale_assets, without the program's name, and returns its exit code.
// Throws where a file cannot be written.
int RunCommand(std::vector<std::string> words);

}  // namespace tools
