#pragma once

#include <map>
#include <string>

namespace peer {

// Checks tables that PublishMasterData has converted. Finds references to rows that do not exist,
// negative prices and chances, and lists from which nothing can be drawn because all their weights
// are 0. Returns a line for each problem.
std::string FindBrokenLinks(const std::map<std::string, std::string>& published);

}  // namespace peer
