#pragma once

#include <cstdint>
#include <string>

namespace boot {

struct ZarnPatcherSize {
  // As players read it: "1.5 KB".
  static std::string ByteToString(int64_t byteCount);
};

}  // namespace boot
