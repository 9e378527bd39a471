#pragma once

#include <string>
#include <string_view>

namespace engine {

// Escapes a value for the query of a web address. All characters except letters, digits and "-._~"
// become codes such as "%C3".
std::string EscapeUrl(std::string_view text);

}  // namespace engine
