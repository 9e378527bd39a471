#pragma once

#include <cstdint>
#include <string>

namespace online {

struct ZarnPatcherSize {
  // Formats a size for players, such as "1.5 KB".
  static std::string ByteToString(int64_t byteCount);
};

}  // namespace online
