#pragma once

#include "framework/resources/ZarnResourceSystem.h"

namespace online {

// The game's resource service, which finds asset bundles through the patcher.
class VornResourceSystem : public framework::ZarnResourceSystem {
 public:
  std::string GetLocalAssetPath(const std::string& name) const override;
  std::string GetAssetBundlePath(const std::string& name) const override;
  uint32_t GetAssetBundleCrc(const std::string& name) const override;
  std::string GetStreamingAssetPath(const std::string& name) const override;
};

}  // namespace online
