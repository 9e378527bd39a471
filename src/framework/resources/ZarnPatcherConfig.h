#pragma once

#include <cstdint>
#include <string>

#include "engine/reflect/Enum.h"
#include "framework/core/ZarnBaseSystem.h"

namespace framework {

// Where bundles come from: the patch server, the folder that patches fill, or the download cache.
ENUM(CacheMode, int32_t, Web, Patch, Cache);
ENUM(StateMode, int32_t, UnKnown, Error, Download, Valid);

// The patcher's settings, which the resource service reads too.
class ZarnPatcherConfig : public ZarnBaseConfig {
 public:
  bool isUse = false;
  CacheMode modeCache = CacheMode::Patch;
  StateMode ModePatch = StateMode::UnKnown;
  std::string PatcherServerUrl;
  uint32_t ClientVersion = 0;
  FIELDS(BASE(ZarnBaseConfig), isUse, modeCache, ModePatch, PatcherServerUrl, ClientVersion)
};

}  // namespace framework
