#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/text/Strings.h"

namespace net {

// None if the text is not a number from 0 to 65535.
inline std::optional<uint16_t> TryParsePort(std::string_view text) {
  const auto number = engine::TryParseInt(text);
  if (!number || *number < 0 || *number > 65535) return std::nullopt;
  return uint16_t(*number);
}

}  // namespace net
