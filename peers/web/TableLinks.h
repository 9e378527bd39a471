#pragma once

#include <map>
#include <string>

namespace peer {

// Checks tables that PublishMasterData has converted. Finds references to rows that do not exist,
// negative prices and chances, and lists from which nothing can be drawn because they are empty or
// all their weights are 0. Returns a line for each problem.
std::string FindBrokenLinks(const std::map<std::string, std::string>& published);
// Compares them with those that a folder already contains. Players keep the points of the school
// pass for a whole term, so what a level requires and gives cannot change meanwhile. Returns the
// problem, or an empty text.
std::string FindChangeWithinTerm(const std::map<std::string, std::string>& published,
                                 const std::string& folder);

}  // namespace peer
