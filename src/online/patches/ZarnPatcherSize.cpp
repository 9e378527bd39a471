#include "online/patches/ZarnPatcherSize.h"

#include "engine/text/Format.h"

namespace online {

std::string ZarnPatcherSize::ByteToString(int64_t byteCount) {
  constexpr int64_t kilo = 1024;
  const auto in = [&](int64_t unit, const char* name) {
    return engine::Format("{0:##.##} {1}", double(byteCount) / double(unit), name);
  };
  if (byteCount >= kilo * kilo * kilo) return in(kilo * kilo * kilo, "GB");
  if (byteCount >= kilo * kilo) return in(kilo * kilo, "MB");
  if (byteCount >= kilo) return in(kilo, "KB");
  return engine::Format("{0} BT", byteCount > 0 ? byteCount : 0);
}

}  // namespace online
