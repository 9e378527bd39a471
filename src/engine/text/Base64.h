#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string EncodeBase64(std::string_view bytes);
// Blanks and line breaks are skipped; none when anything else is wrong.
std::optional<std::string> DecodeBase64(std::string_view text);

}  // namespace engine
