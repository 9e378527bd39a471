#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace engine {

std::string EncodeBase64(std::string_view bytes);
// Ignores blanks and line breaks. None if the text is invalid.
std::optional<std::string> DecodeBase64(std::string_view text);

}  // namespace engine
