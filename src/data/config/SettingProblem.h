#pragma once

#include <string>
#include <string_view>

namespace data {

// Returns what is wrong with a row of the table GameConfig, or nothing.
std::string FindSettingProblem(std::string_view key, const std::string& value);

}  // namespace data
