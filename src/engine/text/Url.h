#pragma once

#include <string>
#include <string_view>

namespace engine {

// The text as one value in an address's query: all but letters, digits and "-._~" as "%C3".
std::string EscapeUrl(std::string_view text);

}  // namespace engine
