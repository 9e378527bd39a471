#include "online/patches/ZarnPatcherPlatform.h"

#include "engine/reflect/Enum.h"

namespace online {
namespace {

ENUM(RuntimePlatform, int32_t, OSXEditor = 0, OSXPlayer = 1, WindowsPlayer = 2, WindowsEditor = 7,
     IPhonePlayer = 8, Android = 11, LinuxPlayer = 13, LinuxEditor = 16);

}  // namespace

std::string ZarnPatcherPlatform::GetPlatformOS(int32_t platform) {
  switch (RuntimePlatform(platform)) {
    case RuntimePlatform::OSXEditor:
    case RuntimePlatform::OSXPlayer:
      return "OSX";
    case RuntimePlatform::WindowsPlayer:
    case RuntimePlatform::WindowsEditor:
      return "Windows";
    case RuntimePlatform::IPhonePlayer:
      return "iOS";
    case RuntimePlatform::LinuxPlayer:
      return "StandaloneLinux64";
    default:
      return engine::EnumText(RuntimePlatform(platform));
  }
}

}  // namespace online
