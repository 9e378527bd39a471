#include "online/patches/VornResourceSystem.h"

#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "online/patches/ZarnPatcherPlatform.h"
#include "online/patches/ZarnPatcherSystem.h"

namespace online {

using framework::ZarnFramework;

REGISTER_CLASS(VornResourceSystem, "Zarn.Vorn.Resource.VornResourceSystem");

std::string VornResourceSystem::GetLocalAssetPath(const std::string& name) const {
  return ZarnFramework::GetSystem<ZarnPatcherSystem>()->GetPatchPath() + "/" + name;
}

std::string VornResourceSystem::GetAssetBundlePath(const std::string& name) const {
  return ZarnFramework::GetSystem<ZarnPatcherSystem>()->GetAssetBundlePath(name);
}

uint32_t VornResourceSystem::GetAssetBundleCrc(const std::string& name) const {
  return ZarnFramework::GetSystem<ZarnPatcherSystem>()->GetAssetBundleCrc(name);
}

std::string VornResourceSystem::GetStreamingAssetPath(const std::string& name) const {
  const int32_t platform = framework::ZarnFrameWorkStatic::Current().PlatformRuntime;
  return ZarnResourceSystem::GetStreamingAssetPath(ZarnPatcherPlatform::GetPlatformOS(platform) +
                                                   "/" + name);
}

}  // namespace online
