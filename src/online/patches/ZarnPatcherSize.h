#pragma once

#include <cstdint>
#include <string>

namespace online {

struct ZarnPatcherSize {
  // As players read it: "1.5 KB".
  static std::string ByteToString(int64_t byteCount);
};

}  // namespace online
