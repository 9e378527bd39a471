#pragma once

#include <cstdint>
#include <string>

namespace online {

// Names what belongs to one platform: folders on the patch host and on this device, and the bundle
// that lists all others.
struct ZarnPatcherPlatform {
  // The argument is a value of ZarnFrameWorkStatic::PlatformRuntime.
  static std::string GetPlatformOS(int32_t platform);
};

}  // namespace online
